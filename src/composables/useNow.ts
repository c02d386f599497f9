import { onScopeDispose, readonly, shallowRef } from 'vue'
import { clubTime } from '@/app/clubTime'

const minute = 60_000
const now = shallowRef(clubTime())
let users = 0
let timer: ReturnType<typeof setTimeout> | undefined

function tick() {
  // Stops while the page is hidden. The next change then shows how long the user was away.
  if (document.visibilityState === 'visible') now.value = clubTime()
  clearTimeout(timer)
  timer = setTimeout(tick, minute - (Date.now() % minute))
}

/** The club's current time. Updated every minute while the application is visible. */
export function useNow() {
  if (!users++) {
    tick()
    // Phones stop the timers of an application in the background.
    document.addEventListener('visibilitychange', tick)
  }
  // `true`: no warning when the start-up uses the clock outside a component.
  onScopeDispose(() => {
    if (--users) return
    clearTimeout(timer)
    document.removeEventListener('visibilitychange', tick)
  }, true)
  return readonly(now)
}
