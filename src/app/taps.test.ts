import { expect, it, vi } from 'vitest'
import { screenChanged } from './taps'

let now = 1000

interface Tap { after: number; detail?: number; pointerType?: string; clientX?: number }

/** Taps the element. Returns whether it was pressed. `after`: milliseconds since the first tap. */
function reaches({ after, detail = 1, pointerType = 'touch', clientX = 100 }: Tap) {
  const event = new PointerEvent('click', { detail, pointerType, clientX, clientY: 100, bubbles: true, cancelable: true })
  Object.defineProperty(event, 'timeStamp', { value: now + after })
  const press = vi.fn()
  document.body.onclick = press
  document.body.dispatchEvent(event)
  return press.mock.calls.length > 0
}

it.each<[string, { changedAfter?: number; taps: Tap[]; reaching: boolean[] }]>([
  ['the second half of a double tap is ignored, even if handled late', { changedAfter: 10, taps: [{ after: 150 }, { after: 250 }], reaching: [false, false] }],
  ['the second half of a slow double click is ignored', { changedAfter: 10, taps: [{ after: 480, detail: 2, pointerType: 'mouse' }], reaching: [false] }],
  ['a repeated tap on an element that has just disappeared is ignored', { changedAfter: 900, taps: [{ after: 1000 }], reaching: [false] }],
  ['a quick tap on an element that the user has seen works', { changedAfter: 900, taps: [{ after: 1150 }, { after: 1250 }], reaching: [true, true] }],
  ['quick taps work if nothing has changed', { taps: [{ after: 100 }, { after: 200, detail: 2 }], reaching: [true, true] }],
  ['a tap in another position works', { changedAfter: 10, taps: [{ after: 150, clientX: 200 }], reaching: [true] }],
  ['the next single click and key press work', { changedAfter: 10, taps: [{ after: 100, pointerType: 'mouse' }, { after: 150, detail: 0, pointerType: '' }], reaching: [true, true] }],
])('%s', (_, { changedAfter, taps, reaching }) => {
  now += 10_000
  expect(reaches({ after: 0 })).toBe(true)
  if (changedAfter !== undefined) {
    vi.spyOn(performance, 'now').mockReturnValue(now + changedAfter)
    screenChanged()
  }
  expect(taps.map(reaches)).toEqual(reaching)
})
