/*
 * Checks the suggested search hour at its limits and how moving one end of a window affects the
 * other.
 */
import { expect, it } from 'vitest'
import { endingAt, suggestedHour, startingAt } from './hourWindow'

// Minutes are ignored: 9:40 counts as 9, and 9 + 2 gives 11.
it.each([
  ['9:40', { daysAhead: 0, from: 11, to: 12 }],
  ['2:20', { daysAhead: 0, from: 8, to: 9 }],
  ['19:50', { daysAhead: 0, from: 21, to: 22 }],
  ['20:10', { daysAhead: 1, from: 9, to: 10 }],
  ['23:40', { daysAhead: 1, from: 9, to: 10 }],
])('a search at %s starts with an hour between 8:00 and 22:00', (time, window) => {
  const [hour, minute] = time.split(':').map(Number)
  expect(suggestedHour(new Date(2026, 11, 31, hour, minute))).toEqual(window)
})

it('is at least one hour long', () => {
  const window = endingAt(5, startingAt(9))
  // The start gives way: min(9, 5 - 1) is 4. A later end then leaves it at 4.
  expect(window).toEqual({ from: 4, to: 5 })
  expect(endingAt(14, window)).toEqual({ from: 4, to: 14 })
  expect(startingAt(23)).toEqual({ from: 23, to: 24 })
})
