/*
 * Fixes which actions each kind of viewer gets, and in which order. The viewers build on one
 * another: the cashier adds staff rights to the member, and the administrator adds admin rights to
 * the cashier. Rows change a few fields of one default booking to reach a certain branch. Each
 * call passes the day shown and the current time, so the real clock plays no part.
 */
import { describe, expect, it } from 'vitest'
import type { ReservationSlot } from '@/models/PlayingCourt'
import { bookingActions, listedActions, mayBook, mayRemove, type Viewer } from './slotActions'

const member: Viewer = {
  id: 6,
  isAdmin: false,
  isStaff: false,
  isTrainer: false,
  membership: { reservation_cancelable: 24 },
  seesNames: true,
}
const cashier: Viewer = { ...member, id: 4, isStaff: true }
const admin: Viewer = { ...cashier, id: 3, isAdmin: true }

/**
 * Without a zone these are midnights in local time, as in `at`, so the day and the clock agree.
 */
const today = new Date('2026-06-01T00:00')
const tomorrow = new Date('2026-06-02T00:00')
const yesterday = new Date('2026-05-31T00:00')
const at = (time: string) => new Date(`2026-06-01T${time}`)
const people = (...ids: number[]) => ids.map(id => ({ id, display_name: `P${id}`, image: null, membership: '' }))

/**
 * Times count hundredths of an hour: 1050 is 10:30. `time` is later than `start_time` here, so at
 * 18:05 the booking has begun although 19:00 is still ahead. `from` is independent of both, and
 * the members' deadline uses it.
 */
const booked = (more: Partial<ReservationSlot> = {}) => ({
  id: 9, time: 1900, start_time: 1800, end_time: 2000, price: 0, players: people(6, 7), type: 'players', category: null,
  is_paid: false, payment_invoice: null, from: '2026-06-03T16:00:00Z', ...more,
}) as ReservationSlot
const training = { type: 'school_group', players: people(200001, 6) }
const free = (time: number) => ({ id: 0, time, players: [] }) as unknown as ReservationSlot

describe('the actions of a booking for', () => {
  // Staff rows depend on the day and time passed, but a member's deadline depends on `from`: 10:00
  // on 2 June is only 17 hours ahead, less than the membership's 24, so 'cancel' is missing. A
  // booking without players returns before the clock is read, so yesterday changes nothing. For a
  // trainer, only `isTrainer: false` takes 'cancel' away; undefined doesn't.
  it.each([
    ['a cashier before it starts', cashier, {}, today, '17:00', ['add', 'cancel', 'charge']],
    ['a cashier after it has started, also before its last hour', cashier, {}, today, '18:05', ['add', 'block', 'charge']],
    ['a cashier on a future day', cashier, {}, tomorrow, '21:00', ['add', 'cancel', 'charge']],
    ['a cashier on a past day', cashier, {}, yesterday, '08:00', ['add', 'block', 'charge']],
    ['an administrator after it has started', admin, {}, today, '18:05', ['add', 'cancel', 'block', 'charge']],
    ['staff if it is paid', admin, { is_paid: true }, today, '18:05', ['settled']],
    ['staff if it only has a receipt', cashier, { payment_invoice: '1-1' }, today, '17:00', ['add', 'cancel', 'settled']],
    ['staff if the back end leaves out the receipt', cashier, { payment_invoice: undefined }, today, '17:00', ['add', 'cancel', 'charge']],
    ['staff if it has no players yet', cashier, { players: [], category: { name: 'Liga' } }, yesterday, '17:00', ['add', 'cancel']],
    ['staff if it is a training, without adding a partner', cashier, { type: 'school_group' }, today, '17:00', ['cancel', 'charge']],
    ['a player', member, {}, tomorrow, '17:00', ['cancel', 'pay']],
    ['a player after the deadline for cancelling', member, { from: new Date('2026-06-02T10:00').toISOString() }, tomorrow, '17:00', ['pay']],
    ['a player without a partner', member, { players: people(6) }, tomorrow, '17:00', ['add', 'cancel', 'pay']],
    ['a player if it is paid', member, { is_paid: true }, tomorrow, '17:00', []],
    ['another member', { ...member, id: 8 }, {}, tomorrow, '17:00', []],
    ['a trainer in their own training, without a payment', { ...member, isTrainer: true }, training, tomorrow, '17:00', ['cancel']],
    ['a former trainer', member, training, tomorrow, '17:00', []],
    ['a trainer in another club', { ...member, isTrainer: undefined }, training, tomorrow, '17:00', ['cancel']],
    ['a member with the same id as the school group', member, { type: 'school_group' }, tomorrow, '17:00', []],
  ] as const)('%s', (_, viewer, more, day, time, expected) => {
    expect(bookingActions(booked(more as Partial<ReservationSlot>), viewer, day, at(time))).toEqual(expected)
  })
})

it.each([
  ['in the minute when it starts', 1050, today, '10:30', true],
  ['not after it has started', 1050, today, '10:31', false],
  ['on a future day', 800, tomorrow, '21:00', true],
  ['not on a past day', 2100, yesterday, '08:00', false],
] as const)('a member can book a free slot: %s', (_, time, day, now, expected) => {
  expect(mayBook(free(time), true, member, day, at(now))).toBe(expected)
  expect(mayBook(free(time), false, member, day, at(now))).toBe(false)
  // Staff skip the opening and the clock checks, so this also holds on the past day.
  expect(mayBook(free(time), false, cashier, day, at(now))).toBe(true)
})

it('staff can remove players; players can remove themselves if more than two play', () => {
  expect(mayRemove(booked(), 7, cashier)).toBe(true)
  expect(mayRemove(booked(), 6, member)).toBe(false)
  const doubles = booked({ players: people(6, 7, 8, 9) })
  expect(mayRemove(doubles, 6, member)).toBe(true)
  expect(mayRemove(doubles, 7, member)).toBe(false)
  // Payment and the minimum of two players are checked before the viewer's rights, so they stop an
  // administrator, too.
  expect(mayRemove({ ...doubles, is_paid: true }, 7, admin)).toBe(false)
  expect(mayRemove(booked({ players: people(6) }), 6, admin)).toBe(false)
})

// The start comes from the day and `start_time`: 1800 * 60 / 100 is 1080 minutes, or 18:00, which
// puts the five-hour limit at 13:00. The membership's 24 hours play no part here. Only the first
// player counts as the booker, and `isStaff` alone gives no action.
it.each([
  ['five hours and a minute before it starts', member, {}, '12:59', ['cancel']],
  ['five hours before it starts', member, {}, '13:00', []],
  ['a player without a partner', member, { players: people(6) }, '13:00', ['add']],
  ['the second player', { ...member, id: 7 }, {}, '08:00', []],
  ['an administrator after it has started', admin, {}, '20:00', ['cancel']],
  ['a cashier', cashier, {}, '08:00', []],
] as const)('the actions on a court’s own page: %s', (_, viewer, more, now, expected) => {
  expect(listedActions(booked(more as Partial<ReservationSlot>), viewer, today, at(now))).toEqual(expected)
})
