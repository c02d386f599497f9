/** Elements that are fading out. They are still visible, but ignore taps. */
const fadingOut = '.page-leave-active, .layout-leave-active, .fade-leave-active'

const controls = 'button, a, label, summary, [role="button"]'
/** The control around the element, or the element itself. */
const controlAt = (element: Element) => element.closest(controls) ?? element

/**
 * The state of a control, such as `aria-pressed`. Ignores classes, and numbers: the link of a day arrow contains the date.
 */
function lookOf(control: Element) {
  const copy = control.cloneNode() as Element
  copy.removeAttribute('class')
  return copy.outerHTML.replace(/\d/g, '') + Boolean(control.querySelector(':checked'))
}

/** The last tap that wasn't ignored, and the control that it pressed. */
let last = { timeStamp: -Infinity, clientX: 0, clientY: 0, scrollY: 0, control: document.documentElement as Element, look: '' }
/** When the last tap came, ignored or not. Times are in milliseconds since the page was opened, like `timeStamp`. */
let lastTapAt = -Infinity
let changedAt = -Infinity
let isPageOpening = false
/** The times of presses by finger or mouse whose clicks haven't come yet. A busy phone delivers two presses before the first click. */
let presses: number[] = []

/**
 * Call this when something opens, closes or ends that may have taken a while. An impatient tap then doesn't press a new
 * element. Changes that follow at once need no call.
 */
export const screenChanged = () => void (changedAt = performance.now())

/**
 * Call this when a page starts to open (true), and when it has opened or failed (false). The previous page is still
 * visible until then, and an impatient tap could press one of its elements.
 */
export const setScreenOpening = (isOpening: boolean) => void (isPageOpening = isOpening)

const isNearLast = ({ clientX, clientY }: PointerEvent) => Math.hypot(clientX - last.clientX, clientY - last.clientY) < 24
// `detail` counts the clicks of a double click, but not on all phones.
const countsClicks = ({ detail, pointerType }: PointerEvent) => detail !== 1 || pointerType === 'mouse'

/** Whether a tap was meant for an element that has just disappeared. */
function isLate(event: PointerEvent) {
  const age = event.timeStamp - changedAt
  if (changedAt < last.timeStamp || age > 500) return false
  if (countsClicks(event)) return event.detail > 1
  // Within 350 ms no user has read the new element.
  return isNearLast(event) && (age < 350 || event.timeStamp - last.timeStamp < 400)
}

/** Whether this is the second half of a double tap, a later one of several quick taps, or an impatient one while a page opens. */
function isRepeated(event: PointerEvent) {
  // A user who has scrolled since then has chosen another element.
  if (isPageOpening && isNearLast(event) && scrollY === last.scrollY) return true
  return countsClicks(event) ? event.detail > 1 : isNearLast(event) && event.timeStamp - lastTapAt < 400
}

/** Whether a repeated tap was meant to press the control, and not only the second half of a double tap. */
function isMeant(control: Element) {
  if (control !== last.control) {
    // The last control is still in the same position: the finger has hit its neighbour.
    const inPlace = document.elementFromPoint(last.clientX, last.clientY)
    return inPlace !== null && controlAt(inPlace) === last.control
  }
  if (!control.matches(controls)) return true
  // Buttons with a symbol or a number are pressed several times on purpose: +, −, arrows, scores.
  return !/\p{L}{2}/u.test(control.textContent) && lookOf(control) === last.look
}

/**
 * Ignores the second half of a double tap. Otherwise it would press the button that has replaced the first one, or undo
 * the first tap. Compares the times of the taps themselves: a busy phone handles them late.
 */
function shouldIgnore(event: PointerEvent) {
  const target = event.target as Element
  if (target.closest?.(fadingOut)) return true
  // Clicks by keys and screen readers have no press. Neither has the click that a label passes on to its field.
  const laterPresses = presses.filter(pressedAt => pressedAt > event.timeStamp)
  if (laterPresses.length === presses.length) return false
  presses = laterPresses
  const control = controlAt(target)
  const isIgnored = isLate(event) || (isRepeated(event) && !isMeant(control))
  lastTapAt = event.timeStamp
  if (!isIgnored) {
    const { timeStamp, clientX, clientY } = event
    last = { timeStamp, clientX, clientY, scrollY, control, look: lookOf(control) }
  }
  return isIgnored
}

function guard(event: PointerEvent) {
  if (!shouldIgnore(event)) return
  event.preventDefault()
  event.stopImmediatePropagation()
}

/** Lets a held Enter key press only once. Otherwise it would also press the next button, before the user has read it. */
function ignoreHeldKey(event: KeyboardEvent) {
  if (!event.repeat || event.key !== 'Enter' || (event.target as Element).closest?.('textarea, [contenteditable="true"]')) return
  event.preventDefault()
  event.stopImmediatePropagation()
}

document.addEventListener('pointerdown', ({ timeStamp }) => void presses.push(timeStamp), { capture: true })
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
