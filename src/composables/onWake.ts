import { watch } from 'vue'
import { useNow } from './useNow'
import { retryOnline } from './useOnline'
import { dayOf } from '@/app/dates'

/** Milliseconds. */
const longAbsence = 5 * 60_000

/**
 * Calls `refresh` when the user comes back after more than five minutes, or when the date in the club has changed. Also
 * calls it at midnight, if the application is visible.
 *
 * `refresh` returns whether the back end has responded. If not, it is called again every minute and as soon as
 * the network is back: a phone often has no network in the first second after it wakes up. It is never called
 * again while its last call is pending.
 */
export function onWake(refresh: () => Promise<boolean>) {
  const now = useNow()
  let isOutdated = false
  let isRefreshing = false
  let isBackOnline = false

  async function run() {
    // After the sign-in has expired, requests wait until the user signs in again. That can take days.
    if (isRefreshing) return
    isRefreshing = true
    do {
      isOutdated = false
      isBackOnline = false
      if (!await refresh()) isOutdated = true
    } while (isOutdated && isBackOnline)
    isRefreshing = false
  }

  // Runs after the watchers that move the page to the new day, so that nothing loads twice.
  watch(now, (time, before) => {
    if (time.getTime() - before.getTime() > longAbsence || dayOf(time) !== dayOf(before)) isOutdated = true
    if (isOutdated) run()
  }, { flush: 'post' })
  retryOnline(() => {
    isBackOnline = true
    if (isOutdated) run()
  })
}
