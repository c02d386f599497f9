/*
 * Checks the forecast of a match and the rating points at stake against values worked out by hand.
 */
import { expect, it } from 'vitest'
import { ratingStakes, shares, winChances } from './matchPreview'

// First row: the ratings give 64 and the wins 75, so the mean is 69.5. Halves are rounded up
// before the division, so 1:7 adds up to 100.5.
it.each([
  [[1550, 1450], [3, 1], [69.5, 30.5]],
  [[1500, 1500], [3, 1], [62.5, 37.5]],
  [[1500, 1500], [1, 7], [31.5, 69]],
  [[1550, 1450], [0, 0], [64, 36]],
] as [[number, number], [number, number], number[]][])('ratings %j and wins %j give the chances %j', (ratings, wins, chances) => {
  expect(winChances(ratings, wins)).toEqual(chances)
})

it('calculates the rating points to gain and to lose', () => {
  expect([ratingStakes(1550.4, 1449.6), ratingStakes(1450, 1550)]).toEqual([{ gain: 12, loss: -20 }, { gain: 20, loss: -12 }])
  expect(ratingStakes(1500, 1500)).toEqual({ gain: 16, loss: -16 })
})

it('gives both sides half if there are no wins', () => expect([shares(0, 0), shares(3, 1)]).toEqual([[50, 50], [75, 25]]))
