/*
 * Checks that moving one stroke shifts the others without breaking the sum of 300 or the range
 * from 0 to 100.
 */
import { expect, it } from 'vitest'
import { evenStrokes, setStroke } from './strokes'

const even = evenStrokes()

// In the third row, the excess of 60 takes 12 from each of five strokes. The 10 stops at 0, so the
// remaining 2 take 0.5 from each of the other four: 100 - 12 - 0.5 = 87.5.
it.each([
  ['a serve of 100 lowers the others', even, 0, 100, [100, 40, 40, 40, 40, 40]],
  ['a serve of 0 raises the others', even, 0, 0, [0, 60, 60, 60, 60, 60]],
  ['strokes that reach 0 leave the rest of the change to the others', [100, 10, 40, 50, 50, 50], 2, 100, [87.5, 0, 100, 37.5, 37.5, 37.5]],
  ['strokes that reach 100 leave the rest of the change to the others', [100, 90, 50, 30, 20, 10], 5, 0, [100, 92.5, 52.5, 32.5, 22.5, 0]],
  ['no stroke falls below 0', [100, 100, 97, 1, 1, 1], 3, 100, [67.7, 67.7, 64.7, 100, 0, 0]],
])('%s', (_case, strokes, moved, value, expected) => {
  expect(setStroke(strokes, moved, value).map(stroke => Math.round(stroke * 10) / 10)).toEqual(expected)
})

it('the sum is always 300', () => {
  let strokes = evenStrokes()
  for (let i = 0; i < 500; i++) {
    // Each step continues from the last result, so rounding errors could add up. The factors make
    // `moved` visit all six strokes.
    strokes = setStroke(strokes, (i * 7) % 6, (i * 37) % 101)
    expect(strokes.reduce((sum, stroke) => sum + stroke)).toBeCloseTo(300)
    expect(strokes.every(stroke => stroke >= 0 && stroke <= 100)).toBe(true)
  }
})
