import { onScopeDispose, readonly, shallowRef } from 'vue'

const minute = 60_000
const now = shallowRef(new Date())
let users = 0
let timer: ReturnType<typeof setTimeout> | undefined

function tick() {
  now.value = new Date()
  clearTimeout(timer)
  timer = setTimeout(tick, minute - (Date.now() % minute))
}

const tickWhenSeen = () => document.visibilityState === 'visible' && tick()

/** The time to the minute, for what a screen shows or offers only until then. */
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
