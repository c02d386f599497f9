/** Elements that are fading out. They are still visible, but ignore taps. */
const fadingOut = '.page-leave-active, .layout-leave-active, .fade-leave-active'

/** The last tap that wasn't ignored. */
let last = { timeStamp: 0, clientX: 0, clientY: 0 }
/** When the screen last changed; in milliseconds, like `timeStamp`. */
let changedAt = -Infinity

/** Call this when something opens or closes. The second half of a double tap then doesn't press a new element. */
export const screenChanged = () => void (changedAt = performance.now())

/**
 * Whether a tap was meant for an element that has just disappeared. Compares the times of the taps themselves: a busy
 * phone handles them late.
 */
function isLate({ detail, pointerType, timeStamp, clientX, clientY }: PointerEvent) {
  const age = timeStamp - changedAt
  if (changedAt < last.timeStamp || age > 500) return false
  // `detail` counts the clicks of a double click, but not on all phones. Clicks by keyboard have 0.
  if (detail !== 1 || pointerType === 'mouse') return detail > 1
  const isNear = Math.hypot(clientX - last.clientX, clientY - last.clientY) < 24
  // Within 200 ms no user has seen the new element.
  return isNear && (age < 200 || timeStamp - last.timeStamp < 400)
}

function guard(event: PointerEvent) {
  if (!isLate(event) && !(event.target as Element).closest?.(fadingOut)) return void (last = event)
  event.preventDefault()
  event.stopImmediatePropagation()
}

/** Lets a held Enter key press only once. Otherwise it would also press the next button, before the user has read it. */
function ignoreHeldKey(event: KeyboardEvent) {
  if (!event.repeat || event.key !== 'Enter' || (event.target as Element).closest?.('textarea, [contenteditable="true"]')) return
  event.preventDefault()
  event.stopImmediatePropagation()
}

document.addEventListener('click', event => guard(event as PointerEvent), { capture: true })
document.addEventListener('keydown', ignoreHeldKey, { capture: true })

let released = Promise.resolve()
document.addEventListener('mousedown', () => {
  released = new Promise(done => document.addEventListener('mouseup', () => setTimeout(done), { once: true, capture: true }))
}, { capture: true })

/**
 * Resolves once the mouse button is released, also after a tap. If a message moved the pressed element before that, its
 * click would be lost.
 */
export const afterPress = () => released
