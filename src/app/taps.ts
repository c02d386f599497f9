/** What fades out is still to be seen, but answers nobody any more. */
const leaving = '.page-leave-active, .layout-leave-active, .fade-leave-active'

/** For so long, and so near to the last tap, another one was meant for what stood there before. */
const moment = 400
const reach = 24

let last = { clientX: -reach, clientY: -reach }
let changedAt = -moment

/** Something opened or closed under the finger: the second half of a double tap goes nowhere. */
export const screenChanged = () => void (changedAt = performance.now())

function guard(event: MouseEvent) {
  const isNear = Math.hypot(event.clientX - last.clientX, event.clientY - last.clientY) < reach
  // Keys make clicks without a count.
  const isLate = event.detail > 0 && isNear && performance.now() - changedAt < moment
  last = event
  if (!isLate && !(event.target as Element).closest?.(leaving)) return
  event.preventDefault()
  event.stopImmediatePropagation()
}

document.addEventListener('click', guard, { capture: true })
