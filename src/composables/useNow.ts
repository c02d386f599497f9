import { onScopeDispose, readonly, shallowRef } from 'vue'
import { clubTime } from '@/app/clubTime'

const minute = 60_000
const now = shallowRef(clubTime())
let users = 0
let timer: ReturnType<typeof setTimeout> | undefined

function tick() {
  now.value = clubTime()
  clearTimeout(timer)
  timer = setTimeout(tick, minute - (Date.now() % minute))
}

const tickWhenSeen = () => document.visibilityState === 'visible' && tick()

/** The club's time to the minute, for what a screen shows or offers only until then. */
export function useNow() {
  if (!users++) {
    tick()
    // Phones stop the timers of an application in the background.
    document.addEventListener('visibilitychange', tickWhenSeen)
  }
  onScopeDispose(() => {
    if (--users) return
    clearTimeout(timer)
    document.removeEventListener('visibilitychange', tickWhenSeen)
  })
  return readonly(now)
}
