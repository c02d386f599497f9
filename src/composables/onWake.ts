import { watch } from 'vue'
import { useNow } from './useNow'
import { retryOnline } from './useOnline'
import { dayOf } from '@/app/dates'

const hour = 3_600_000

/**
 * Calls `refresh` when the user comes back after more than an hour, or when the date in the club has changed. Also
 * calls it at midnight, if the application is visible.
 *
 * `refresh` returns whether the back end has responded. If not, it is called again every minute and as soon as
 * the network is back: a phone often has no network in the first second after it wakes up.
 */
export function onWake(refresh: () => Promise<boolean>) {
  const now = useNow()
  let isOutdated = false

  async function run() {
    isOutdated = true
    isOutdated = !await refresh()
  }

  // Runs after the watchers that move the page to the new day, so that nothing loads twice.
  watch(now, (time, before) => {
    const wasAway = time.getTime() - before.getTime() > hour || dayOf(time) !== dayOf(before)
    if (wasAway || isOutdated) run()
  }, { flush: 'post' })
  retryOnline(() => isOutdated && run())
}
