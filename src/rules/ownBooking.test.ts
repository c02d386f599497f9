/*
 * Looks at bookings from the view of user 6, in singles and in pairs.
 */
import { expect, it } from 'vitest'
import { isBooker, otherSides } from './ownBooking'

/**
 * The first number is the side's own id, the others are its users. Pairs have ids from 100_001, so
 * a side's id can't be mistaken for a user's.
 */
const side = (id: number, ...users: number[]) => ({ id, players: users.map(user => ({ id: user })) })
const booked = (...players: object[]) => ({ players }) as never

it.each([
  ['alone', booked(side(6, 6)), true, []],
  ['with a partner', booked(side(6, 6), side(12, 12)), true, [12]],
  ['as the partner', booked(side(12, 12), side(6, 6)), false, [12]],
  ['second in the first pair', booked(side(100_001, 12, 6), side(100_002, 13, 14)), true, [100_002]],
  ['in the second pair', booked(side(100_001, 12, 13), side(100_002, 6, 14)), false, [100_001]],
])('finds the booker and the other sides: %s', (_, booking, books, others) => {
  expect(isBooker(booking, 6)).toBe(books)
  expect(otherSides(booking, 6).map(({ id }) => id)).toEqual(others)
})
