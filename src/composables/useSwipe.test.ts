/*
 * Checks which finger movements `useSwipe` reports as a swipe to the right. `goesBack` builds a
 * small page, passes a start and an end of a touch straight to the handlers, and tells whether
 * `right` was called exactly once.
 */
import { expect, it, vi } from 'vitest'
import { useSwipe } from './useSwipe'

/** Whether a finger that moves to the right, beginning on `part`, counts as a swipe. */
function goesBack(part: string, to: Partial<Touch> = { clientX: 200, clientY: 10 }) {
  const page = document.createElement('div')
  page.innerHTML = '<p>Teren 1</p><input><textarea></textarea><div contenteditable><b>Liga</b></div><ol style="overflow-x: auto"><li>8</li></ol>'
  // The width is set by hand, so that the list counts as wider than its visible part.
  for (const row of page.querySelectorAll('ol')) Object.defineProperty(row, 'scrollWidth', { value: 900 })
  document.body.replaceChildren(page)
  const right = vi.fn()
  const { touchstart, touchend } = useSwipe({ right })
  const touch = { clientX: 10, clientY: 10 }
  touchstart({ touches: [touch], target: page.querySelector(part), currentTarget: page } as unknown as TouchEvent)
  // Older iPhones change the same object during the touch.
  Object.assign(touch, to)
  // The same object again: a handler that had kept a reference to it would measure 0 instead of
  // 190 pixels.
  touchend({ changedTouches: [touch] } as unknown as TouchEvent)
  return right.mock.calls.length === 1
}

it('recognises a swipe, but ignores scrolling and moves in fields', () => {
  expect(goesBack('p')).toBe(true)
  // 50 pixels are too short. In the next case, 190 to the right with 140 down are too slanted.
  expect(goesBack('p', { clientX: 60, clientY: 10 })).toBe(false)
  expect(goesBack('p', { clientX: 200, clientY: 150 })).toBe(false)
  // `b` and `li` lie inside the editable or scrolling element, so the elements around the target
  // matter too. The second argument of `expect` names the part that failed.
  for (const part of ['input', 'textarea', '[contenteditable] b', 'li']) expect(goesBack(part), part).toBe(false)
})
