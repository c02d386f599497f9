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
  const isLate = repeatsLast(event) && performance.now() - changedAt < moment
  last = event
  if (!isLate && !(event.target as Element).closest?.(leaving)) return
  event.preventDefault()
  event.stopImmediatePropagation()
}

document.addEventListener('click', event => guard(event as PointerEvent), { capture: true })
