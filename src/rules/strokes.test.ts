import { expect, it } from 'vitest'
import { evenStrokes, setStroke } from './strokes'

const even = evenStrokes()

it.each([
  ['the best serve takes from the rest', even, 0, 100, [100, 40, 40, 40, 40, 40]],
  ['no serve at all gives to the rest', even, 0, 0, [0, 60, 60, 60, 60, 60]],
  ['what one stroke lacks the others give', [100, 10, 40, 50, 50, 50], 2, 100, [87.5, 0, 100, 37.5, 37.5, 37.5]],
  ['what one stroke can not take the others take', [100, 90, 50, 30, 20, 10], 5, 0, [100, 92.5, 52.5, 32.5, 22.5, 0]],
  ['none falls below 0', [100, 100, 97, 1, 1, 1], 3, 100, [67.7, 67.7, 64.7, 100, 0, 0]],
])('%s', (_case, strokes, moved, value, expected) => {
  expect(setStroke(strokes, moved, value).map(stroke => Math.round(stroke * 10) / 10)).toEqual(expected)
})

it('always adds up, whatever is dragged', () => {
  let strokes = evenStrokes()
  for (let i = 0; i < 500; i++) {
    strokes = setStroke(strokes, (i * 7) % 6, (i * 37) % 101)
    expect(strokes.reduce((sum, stroke) => sum + stroke)).toBeCloseTo(300)
    expect(strokes.every(stroke => stroke >= 0 && stroke <= 100)).toBe(true)
  }
})
