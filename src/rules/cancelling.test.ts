/*
 * Checks who may cancel a booking and how late. The first test covers the time limit alone, the
 * tables the rule that weighs role, portal and membership before it applies that limit. The
 * current moment is passed in, so the real date doesn't matter.
 */
import { expect, it } from 'vitest'
import { isCancelable, isCancelableOnCourtDay } from './cancelling'

it('a player can cancel until as many hours before the start as the membership requires', () => {
  const now = new Date('2026-06-01T10:00:00Z')
  const day = { reservation_cancelable: 24 }
  expect(isCancelableOnCourtDay('2026-06-02T10:00:00Z', day, now)).toBe(true)
  // One minute short of 24 hours truncates to 23 whole hours, which is below the limit.
  expect(isCancelableOnCourtDay('2026-06-02T09:59:00Z', day, now)).toBe(false)
  expect(isCancelableOnCourtDay('2026-06-02 10:00:00', day, now)).toBe(true)
  expect(isCancelableOnCourtDay('2026-06-01T10:10:00Z', { reservation_cancelable: null }, now)).toBe(true)
  // Ten minutes past the start truncates to zero hours, which would meet a limit of 0, so the rule
  // also requires some time left.
  expect(isCancelableOnCourtDay('2026-06-01T09:50:00Z', undefined, now)).toBe(false)
})

const member = { isAdmin: false, isTrainerOrStaff: false, membership: { id: 2, reservation_cancelable: 24 }, hasMemberships: true }

it.each([
  ['a member, 24 hours and 10 minutes before', member, '2026-06-02T10:10:00Z', true],
  ['a member, 23 hours and 59 minutes before', member, '2026-06-02T09:59:00Z', false],
  ['an administrator just before', { ...member, isAdmin: true }, '2026-06-01T10:10:00Z', true],
  ['a member of a club without membership types', { ...member, hasMemberships: false }, '2026-07-01T10:00:00Z', false],
  ['a member in the portal before the start', { ...member, isPortal: true, membership: null, hasMemberships: false }, '2026-06-01T10:10:00Z', true],
  ['a member in the portal after the start', { ...member, isPortal: true }, '2026-06-01T07:50:00Z', false],
  ['a user without a membership', { ...member, membership: null }, '2026-07-01T10:00:00Z', false],
])('decides who may cancel: %s', (_, canceller, from, may) => {
  expect(isCancelable({ from, type: 'players' }, canceller, new Date('2026-06-01T10:00:00Z'))).toBe(may)
})

it.each([
  ['a trainer', { ...member, isTrainerOrStaff: true }, true],
  ['a former trainer', member, false],
  ['a former trainer in the portal, which doesn’t know the role', { ...member, isPortal: true }, true],
])('decides who may cancel a training: %s', (_, canceller, may) => {
  // The start is a month away, so only the role and the portal can decide.
  expect(isCancelable({ from: '2026-07-01T10:00:00Z', type: 'school_group' }, canceller, new Date('2026-06-01T10:00:00Z'))).toBe(may)
})
