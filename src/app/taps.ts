/** What fades out is still to be seen, but answers nobody any more. */
const leaving = '.page-leave-active, .layout-leave-active, .fade-leave-active'

/** The last tap that counted, and when something last took another's place; in milliseconds, as events are timed. */
let last = { timeStamp: 0, clientX: 0, clientY: 0 }
let changedAt = -Infinity

/** Something opened or closed under the finger: the second half of a double tap goes nowhere. */
export const screenChanged = () => void (changedAt = performance.now())

/** Whether a tap was meant for what stood there at the last one. What counts is when the finger came, not when a busy phone gets round to it. */
function isLate({ detail, pointerType, timeStamp, clientX, clientY }: PointerEvent) {
  const age = timeStamp - changedAt
  if (changedAt < last.timeStamp || age > 500) return false
  // A mouse counts its clicks itself; not every phone does. Keys make clicks without a count.
  if (detail !== 1 || pointerType === 'mouse') return detail > 1
  const isNear = Math.hypot(clientX - last.clientX, clientY - last.clientY) < 24
  // Nobody has seen what is that new.
  return isNear && (age < 200 || timeStamp - last.timeStamp < 400)
}

function guard(event: PointerEvent) {
  if (!isLate(event) && !(event.target as Element).closest?.(leaving)) return void (last = event)
  event.preventDefault()
  event.stopImmediatePropagation()
}

/** A key that is held presses once: what takes the button's place hasn't been read yet. */
function holdKey(event: KeyboardEvent) {
  if (!event.repeat || event.key !== 'Enter' || (event.target as Element).closest?.('textarea, [contenteditable="true"]')) return
  event.preventDefault()
  event.stopImmediatePropagation()
}

document.addEventListener('click', event => guard(event as PointerEvent), { capture: true })
document.addEventListener('keydown', holdKey, { capture: true })
