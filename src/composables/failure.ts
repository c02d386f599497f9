import { shallowRef } from 'vue'
import type { RouteLocationNormalized } from 'vue-router'
import { router } from '@/router'
import { windowStorage } from '@/app/storage'
import { showMissingCode } from './showError'
import { isSaving } from './useSave'

/** The address that could not be shown; the root view shows the error page while there is one. */
export const failedAddress = shallowRef<string>()

const reloadedFor = 'reloaded-for'

const isMissingCode = (error: Error) => /dynamically imported module|importing a module script|JavaScript MIME type|preload CSS/i.test(error.message)

/** Answers whether this window may reload for the address: once, and only where it can remember that it did. */
function firstReload(address: string) {
  if (!navigator.onLine || windowStorage.read(reloadedFor) === address) return false
  windowStorage.write(reloadedFor, address)
  return windowStorage.read(reloadedFor) === address
}

/**
 * A page's code is gone when a new release has replaced it: one reload brings the new release. If that
 * did not help, there is no network or a save is pending, the user gets the error page and decides.
 */
export function pageFailed(error: Error, to: RouteLocationNormalized) {
  if (isMissingCode(error) && !isSaving.value && firstReload(to.fullPath)) location.assign(to.fullPath)
  else failedAddress.value = to.fullPath
}

/** What a component doesn't handle itself. Code that comes when it is first needed may be gone by then. */
export function componentFailed(error: unknown) {
  if (!(error instanceof Error && isMissingCode(error))) throw error
  showMissingCode()
}

// A link to the page that stood before the failed one changes no route, but is a way out all the same.
router.afterEach(() => {
  if (windowStorage.read(reloadedFor)) windowStorage.write(reloadedFor, '')
  failedAddress.value = undefined
})
