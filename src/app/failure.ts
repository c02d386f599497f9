import { shallowRef, watch } from 'vue'
import type { RouteLocationNormalized } from 'vue-router'
import { router } from '@/router'

/** The address that could not be shown; the root view shows the error page while there is one. */
export const failedAddress = shallowRef<string>()

const reloadedFor = 'reloaded-for'

const isMissingCode = (error: Error) => /dynamically imported module|importing a module script|preload CSS/i.test(error.message)

/**
 * A page's code is gone when a new release has replaced it: one reload brings the new release. If that
 * did not help, the user gets the error page and decides.
 */
export function pageFailed(error: Error, to: RouteLocationNormalized) {
  if (isMissingCode(error) && sessionStorage.getItem(reloadedFor) !== to.fullPath) {
    sessionStorage.setItem(reloadedFor, to.fullPath)
    location.assign(to.fullPath)
    return
  }
  failedAddress.value = to.fullPath
}

watch(router.currentRoute, () => {
  sessionStorage.removeItem(reloadedFor)
  failedAddress.value = undefined
})
