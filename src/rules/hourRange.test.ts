/*
 * Checks how taps change the list of chosen hours and which hours it covers. The order of the list
 * matters: [12, 8] and 10 drop the 8.
 */
import { expect, it } from 'vitest'
import { isInRange, toggleHour } from './hourRange'

it.each([
  [[], 8, [8]],
  [[8, 12], 10, [8, 10]],
  [[12, 8], 10, [12, 10]],
  [[8, 12], 8, []],
  [[8, 12], 12, [8]],
  [[8, 12], 15, [8, 12, 15]],
  [[8, 12], 5, [8, 12, 5]],
])('%j and a tap on %i give %j', (chosen, hour, expected) => {
  expect(toggleHour(chosen, hour)).toEqual(expected)
})

it('the hours between the two ends are chosen, too', () => {
  expect([7, 8, 10, 12, 13].map(hour => isInRange([12, 8], hour))).toEqual([false, true, true, true, false])
  // Math.min() without arguments is Infinity, so no hour lies in an empty range.
  expect(isInRange([], 8)).toBe(false)
})
