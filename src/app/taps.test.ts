import { beforeEach, expect, it, vi } from 'vitest'
import { screenChanged } from './taps'

interface Tap { after: number; on?: string; detail?: number; pointerType?: string; clientX?: number }

let now = 1000
let pressed: string[] = []

/** Shows the elements. The first one is at the position of all taps. */
function show(html: string) {
  document.body.innerHTML = html
  document.elementFromPoint = () => document.body.firstElementChild
}

/** Taps an element, otherwise the first one. `after`: milliseconds since the start of the test. */
function tap({ after, on, detail = 1, pointerType = 'touch', clientX = 100 }: Tap) {
  const element = on ? document.querySelector(on)! : document.body.firstElementChild!
  // Clicks by keys and screen readers have no press before them.
  if (pointerType) element.dispatchEvent(new PointerEvent('pointerdown', { bubbles: true }))
  const event = new PointerEvent('click', { detail, pointerType, clientX, clientY: 100, bubbles: true, cancelable: true })
  Object.defineProperty(event, 'timeStamp', { value: now + after })
  element.dispatchEvent(event)
}

const mouse = { detail: 2, pointerType: 'mouse' }

beforeEach(() => {
  now += 10_000
  pressed = []
  document.body.onclick = ({ target }) => void pressed.push((target as Element).id)
})

it.each<[string, string, Tap, string[]]>([
  ['the second half of a double tap on a word is ignored', '<button id="next">Dalje</button>', { after: 300 }, ['next']],
  ['the second half of a slow double click on a word is ignored', '<button id="next">Dalje</button>', { after: 480, ...mouse }, ['next']],
  ['a later tap on a word counts', '<button id="next">Dalje</button>', { after: 450 }, ['next', 'next']],
  ['a click on a word by a key or a screen reader counts', '<button id="next">Dalje</button>', { after: 100, detail: 0, pointerType: '' }, ['next', 'next']],
  ['a quick tap on a symbol counts', '<button id="plus" aria-label="Broj +">+</button>', { after: 100 }, ['plus', 'plus']],
  ['a quick click on a symbol counts', '<button id="plus" aria-label="Broj +">+</button>', { after: 100, ...mouse }, ['plus', 'plus']],
  ['a tap on a neighbour of the first button counts', '<button id="first">Ana</button><button id="second">Marko</button>', { after: 100, on: '#second' }, ['first', 'second']],
  ['a double click on plain text counts', '<p id="text">Tenis</p>', { after: 100, ...mouse }, ['text', 'text']],
])('%s', (_, html, second, expected) => {
  show(html)
  tap({ after: 0 })
  tap(second)
  expect(pressed).toEqual(expected)
})

it.each([
  ['another button has replaced the first one', '<button id="add">+</button>', '<button id="remove">×</button>'],
  ['a link has replaced a text', '<p id="add">Tenis</p>', '<a id="remove">1</a>'],
  ['a booking has replaced a button', '<button id="add">+</button>', '<p id="remove">Marko</p>'],
])('a quick tap is ignored if %s', (_, before, after) => {
  show(before)
  tap({ after: 0 })
  show(after)
  tap({ after: 200 })
  tap({ after: 500 })
  expect(pressed).toEqual(['add'])
  tap({ after: 950 })
  expect(pressed).toEqual(['add', 'remove'])
})

it('a quick tap on a number is ignored if the first one has selected it, but not if it has only counted', () => {
  show('<button id="hour" aria-pressed="false">14:00</button>')
  const hour = document.querySelector('#hour')!
  tap({ after: 0 })
  hour.setAttribute('aria-pressed', 'true')
  tap({ after: 100 })
  expect(pressed).toEqual(['hour'])

  show('<a id="day" href="#2026-05-09">9</a>')
  const day = document.querySelector('#day')!
  tap({ after: 1000 })
  day.setAttribute('href', '#2026-05-10')
  day.textContent = '10'
  tap({ after: 1100 })
  expect(pressed).toEqual(['hour', 'day', 'day'])
})

it('a tap on a label without words changes its field once', () => {
  show('<label id="tick"><input type="checkbox" id="field"></label>')
  const field = document.querySelector<HTMLInputElement>('#field')!
  tap({ after: 0 })
  expect(field.checked).toBe(true)
  tap({ after: 100 })
  expect(field.checked).toBe(true)
})

it.each<[string, { changedAfter: number; taps: Tap[]; count: number }]>([
  ['an impatient tap just after a slow change is ignored', { changedAfter: 900, taps: [{ after: 1000 }], count: 1 }],
  ['a tap on an element that the user has seen counts', { changedAfter: 900, taps: [{ after: 1150 }], count: 2 }],
  ['a tap in another position counts', { changedAfter: 10, taps: [{ after: 150, clientX: 200 }], count: 2 }],
  ['the next single click and key press count', { changedAfter: 10, taps: [{ after: 100, pointerType: 'mouse' }, { after: 150, detail: 0, pointerType: '' }], count: 3 }],
  ['the second half of a slow double click on plain text is ignored', { changedAfter: 10, taps: [{ after: 480, ...mouse }], count: 1 }],
])('%s', (_, { changedAfter, taps, count }) => {
  show('<p id="text">Tenis</p>')
  tap({ after: 0 })
  vi.spyOn(performance, 'now').mockReturnValue(now + changedAfter)
  screenChanged()
  taps.forEach(tap)
  expect(pressed).toHaveLength(count)
})
