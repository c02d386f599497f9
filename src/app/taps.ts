/** What fades out is still to be seen, but answers nobody any more. */
const leaving = '.page-leave-active, .layout-leave-active, .fade-leave-active'

/** For so long, and so near to the last tap of a finger, another one was meant for what stood there before. */
const moment = 400
const reach = 24

let last = { clientX: -reach, clientY: -reach }
let changedAt = -moment

/** Something opened or closed under the finger: the second half of a double tap goes nowhere. */
export const screenChanged = () => void (changedAt = performance.now())

/** A mouse counts its clicks itself; not every phone does. Keys make clicks without a count. */
const repeatsLast = ({ detail, pointerType, clientX, clientY }: PointerEvent) =>
  detail > 1 || (detail > 0 && pointerType !== 'mouse' && Math.hypot(clientX - last.clientX, clientY - last.clientY) < reach)

function guard(event: PointerEvent) {
  // When the finger came, not when a busy phone gets round to it.
  const isLate = repeatsLast(event) && event.timeStamp - changedAt < moment
  last = event
  if (!isLate && !(event.target as Element).closest?.(leaving)) return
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
