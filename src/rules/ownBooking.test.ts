import { expect, it } from 'vitest'
import { isBooker, isCancelable, otherSides } from './ownBooking'

const side = (id: number, ...users: number[]) => ({ id, players: users.map(user => ({ id: user })) })
const booked = (...players: object[]) => ({ players }) as never

it.each([
  ['alone', booked(side(6, 6)), true, []],
  ['with a partner', booked(side(6, 6), side(12, 12)), true, [12]],
  ['as the partner', booked(side(12, 12), side(6, 6)), false, [12]],
  ['second in the first pair', booked(side(100_001, 12, 6), side(100_002, 13, 14)), true, [100_002]],
  ['in the second pair', booked(side(100_001, 12, 13), side(100_002, 6, 14)), false, [100_001]],
])('knows who booked and who else plays: %s', (_, booking, books, others) => {
  expect(isBooker(booking, 6)).toBe(books)
  expect(otherSides(booking, 6).map(({ id }) => id)).toEqual(others)
})

const member = { isAdmin: false, membership: { reservation_cancelable: 24 }, hasMemberships: true }

it.each([
  ['a member, 24 hours and 10 minutes before', member, '2026-06-02T10:10:00Z', true],
  ['a member, 23 hours and 59 minutes before', member, '2026-06-02T09:59:00Z', false],
  ['an administrator just before', { ...member, isAdmin: true }, '2026-06-01T10:10:00Z', true],
  ['a member of a club without types of membership', { ...member, hasMemberships: false }, '2026-07-01T10:00:00Z', false],
  ['a member in the portal, whose club decides', { ...member, isPortal: true, membership: null, hasMemberships: false }, '2026-06-01T10:10:00Z', true],
  ['a member in the portal after the start', { ...member, isPortal: true }, '2026-06-01T07:50:00Z', false],
  ['somebody without a membership', { ...member, membership: null }, '2026-07-01T10:00:00Z', false],
])('decides who may cancel: %s', (_, canceller, from, may) => {
  expect(isCancelable({ from }, canceller, new Date('2026-06-01T10:00:00Z'))).toBe(may)
})
