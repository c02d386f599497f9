import { shallowRef, watch } from 'vue'
import type { RouteLocationNormalized } from 'vue-router'
import { router } from '@/router'

export interface Failure {
  message: string
  /** The address that could not be shown. */
  address: string
}

/** What keeps the current page from being shown; the root view shows the error page while it is set. */
export const failure = shallowRef<Failure>()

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
  failure.value = { message: error.message, address: to.fullPath }
}

watch(router.currentRoute, () => {
  sessionStorage.removeItem(reloadedFor)
  failure.value = undefined
})
