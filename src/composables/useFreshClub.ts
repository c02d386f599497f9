import { onScopeDispose } from 'vue'
import { useClubStore } from '@/store/club'

/** Milliseconds. */
const interval = 90_000

/**
 * Keeps the current club up to date while the page is visible. With the shared clock of `useNow()`, all open pages would
 * send their requests in the same second.
 */
export function useFreshClub() {
  const club = useClubStore()
  const refresh = () => void (document.visibilityState === 'visible' && club.keepFresh())
  refresh()
  const timer = setInterval(refresh, interval)
  // Phones stop the timers of an application in the background.
  document.addEventListener('visibilitychange', refresh)
  onScopeDispose(() => {
    clearInterval(timer)
    document.removeEventListener('visibilitychange', refresh)
  })
}
