import { shallowRef } from 'vue'
import type { RouteLocationNormalized } from 'vue-router'
import { router } from '@/router'
import { windowStorage } from '@/app/storage'
import { showMissingCode } from './showError'
import { isSaving } from './useSave'

/** The address of a page that failed to load. While it is set, the root view shows the error page. */
export const failedAddress = shallowRef<string>()

const reloadedFor = 'reloaded-for'

const isMissingCode = (error: Error) => /dynamically imported module|importing a module script|JavaScript MIME type|preload CSS/i.test(error.message)

/** Whether this window may reload for an address: only once. Without storage it may not, since it could reload for ever. */
function mayReload(address: string) {
  if (!navigator.onLine || windowStorage.read(reloadedFor) === address) return false
  windowStorage.write(reloadedFor, address)
  return windowStorage.read(reloadedFor) === address
}

/**
 * After a new release, the server no longer has the old code of a page: reloads once to get the new release. Shows the
 * error page if that didn't help, without a network, or while a save is pending.
 */
export function pageFailed(error: Error, to: RouteLocationNormalized) {
  if (isMissingCode(error) && !isSaving.value && mayReload(to.fullPath)) location.assign(to.fullPath)
  else failedAddress.value = to.fullPath
}

/** Handles errors that no component has caught. After a new release, code that loads on demand may be missing. */
export function componentFailed(error: unknown) {
  if (!(error instanceof Error && isMissingCode(error))) throw error
  showMissingCode()
}

// Closes the error page. Also runs for a link to the page before the error, which is still the router's current one.
router.afterEach(() => {
  if (windowStorage.read(reloadedFor)) windowStorage.write(reloadedFor, '')
  failedAddress.value = undefined
})
