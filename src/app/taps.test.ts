/*
 * Sends made-up pointer events with chosen times to small pieces of HTML and checks which clicks
 * get past the guard. A handler on the body notes the id of each pressed element; the guard works
 * in the capture phase, so a click that it stops never gets there. The guard keeps its last tap,
 * open presses and time of change in module variables, which survive from one test to the next.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { screenChanged, setScreenOpening } from './taps'

interface Tap { after: number; on?: string; detail?: number; pointerType?: string; clientX?: number }

let now = 1000
let pressed: string[] = []

/** Shows the elements. The first one is at the position of all taps. */
function show(html: string) {
  document.body.innerHTML = html
  // The guard asks which element is at the last tap's position, and jsdom has no layout to tell
  // it. The lookup runs at each call, so it finds what `show` displayed last.
  document.elementFromPoint = () => document.body.firstElementChild
}

function dispatch(type: string, { after, on, detail = 1, pointerType = 'touch', clientX = 100 }: Tap) {
  const element = on ? document.querySelector(on)! : document.body.firstElementChild!
  const event = new PointerEvent(type, { detail, pointerType, clientX, clientY: 100, bubbles: true, cancelable: true })
  // An own property hides the read-only `timeStamp`, so no test has to wait.
  Object.defineProperty(event, 'timeStamp', { value: now + after })
  element.dispatchEvent(event)
}

/** Taps an element, otherwise the first one. `after`: milliseconds since the start of the test. */
function tap(details: Tap) {
  // Clicks by keys and screen readers have no press before them.
  if (details.pointerType !== '') dispatch('pointerdown', details)
  // Has the same time as its press: the guard counts a press as belonging to a click unless it is
  // later.
  dispatch('click', details)
}

const mouse = { detail: 2, pointerType: 'mouse' }

beforeEach(() => {
  // Ten seconds exceed the guard's limits of 400 and 500 ms, so the previous test's taps don't
  // make the first tap here a repeated or late one.
  now += 10_000
  pressed = []
  document.body.onclick = ({ target }) => void pressed.push((target as Element).id)
})

// For touch the gap decides: 300 ms is below the limit of 400, 450 is not. For a mouse `detail: 2`
// decides, so 480 ms is still a double click.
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
  // An ignored tap restarts the 400 ms: this one comes 300 after the tap at 200, but the one at
  // 950 comes 450 after this.
  tap({ after: 500 })
  expect(pressed).toEqual(['add'])
  tap({ after: 950 })
  expect(pressed).toEqual(['add', 'remove'])
})

it('a double tap on a busy phone, which delivers both presses before the first click, counts once', () => {
  show('<button id="next">Dalje</button>')
  dispatch('pointerdown', { after: 0 })
  dispatch('pointerdown', { after: 160 })
  // Uses up the press at 0 and must leave the one at 160. Without a press, the next click would
  // count like one from a key.
  dispatch('click', { after: 40 })
  show('<button id="confirm">Potvrdi</button>')
  dispatch('click', { after: 200 })
  expect(pressed).toEqual(['next'])
})

it('while a page opens, another tap on the same spot is ignored, but arrows, other spots and taps after scrolling count', () => {
  show('<a id="notifications">Obavijesti</a>')
  tap({ after: 0 })
  setScreenOpening(true)
  show('<a id="trainers">Treneri</a>')
  tap({ after: 800 })
  tap({ after: 1500, pointerType: 'mouse' })
  expect(pressed).toEqual(['notifications'])
  tap({ after: 2000, clientX: 200 })
  show('<button id="day">›</button>')
  setScreenOpening(false)
  tap({ after: 3000 })
  setScreenOpening(true)
  // Counts although the spot is the same: the arrow is still the last control, has no word and
  // looks unchanged.
  tap({ after: 3800 })
  show('<a id="match">Ana – Iva</a>')
  vi.stubGlobal('scrollY', 300)
  tap({ after: 4600 })
  vi.unstubAllGlobals()
  // Later tests share this state and would otherwise start while a page opens.
  setScreenOpening(false)
  expect(pressed).toEqual(['notifications', 'trainers', 'day', 'day', 'match'])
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
  // The guard compares links without digits, classes and text, so both addresses become `#--`.
  day.setAttribute('href', '#2026-05-10')
  day.className = 'is-beyond-limit'
  day.textContent = '10'
  tap({ after: 1100 })
  expect(pressed).toEqual(['hour', 'day', 'day'])
})

it('a tap on a label without words changes its field once', () => {
  show('<label id="tick"><input type="checkbox" id="field"></label>')
  const field = document.querySelector<HTMLInputElement>('#field')!
  tap({ after: 0 })
  expect(field.checked).toBe(true)
  // The checked field has changed the label's look, so the guard stops this tap before the label
  // passes it on.
  tap({ after: 100 })
  expect(field.checked).toBe(true)
})

it.each<[string, { changedAfter: number; taps: Tap[]; count: number }]>([
  ['an impatient tap just after a slow change is ignored', { changedAfter: 900, taps: [{ after: 1200 }], count: 1 }],
  ['a tap on an element that the user has seen counts', { changedAfter: 900, taps: [{ after: 1300 }], count: 2 }],
  ['a tap in another position counts', { changedAfter: 10, taps: [{ after: 150, clientX: 200 }], count: 2 }],
  ['the next single click and key press count', { changedAfter: 10, taps: [{ after: 100, pointerType: 'mouse' }, { after: 150, detail: 0, pointerType: '' }], count: 3 }],
  ['the second half of a slow double click on plain text is ignored', { changedAfter: 10, taps: [{ after: 480, ...mouse }], count: 1 }],
])('%s', (_, { changedAfter, taps, count }) => {
  // Repeated taps on plain text otherwise count, so only the time of the change can stop one here.
  // At 1200 the change is 300 ms old, below the limit of 350; at 1300 it is 400 ms old.
  show('<p id="text">Tenis</p>')
  tap({ after: 0 })
  vi.spyOn(performance, 'now').mockReturnValue(now + changedAfter)
  screenChanged()
  taps.forEach(tap)
  expect(pressed).toHaveLength(count)
})
