/*
 * Checks the rounded percentage of cancelled bookings and its threshold: exactly 25 isn't often
 * yet, and no bookings give 0.
 */
import { expect, it } from 'vitest'
import { cancellationRate, cancelsOften } from './cancellations'

it.each([
  [4, 1, 25, false],
  [7, 2, 29, true],
  [0, 0, 0, false],
])('of %i bookings %i cancelled are %i %%', (reservations_count, inactive_reservations_count, rate, often) => {
  const counts = { reservations_count, inactive_reservations_count }
  expect(cancellationRate(counts)).toBe(rate)
  expect(cancelsOften(counts)).toBe(often)
})
