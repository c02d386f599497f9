/*
 * Checks the booking rules on small artificial days: which slots are shown, which may be chosen
 * together, what they cost, and how far ahead and for whom bookings count. A day maps time codes
 * to slots, where 100 is one hour, so 1050 means 10:30. The helpers below build days and bookers,
 * and each test passes the current time itself where the result depends on it.
 */
import { describe, expect, it } from 'vitest'
import type { CourtDay, ReservationSlot } from '@/models/PlayingCourt'
import * as rules from './booking'

/**
 * Id 0 stands for a free slot. The cast allows slots with only the fields that the rules under
 * test need.
 */
const slot = (time: number, id = 0, more: Partial<ReservationSlot> = {}) =>
  ({ id, time, price: 10, players: [], ...more }) as unknown as ReservationSlot

/** A day from one time code to another. `taken` maps the time codes of booked slots to booking ids. */
function dayOf(first: number, last: number, step: number, taken: Record<number, number> = {}): CourtDay {
  // Both ends are included: 1000 to 1200 in steps of 50 gives 200 / 50 + 1 = 5 slots. A code
  // missing from `taken` passes undefined, so the slot gets the default id 0.
  const codes = Array.from({ length: (last - first) / step + 1 }, (_, i) => first + i * step)
  return Object.fromEntries(codes.map(code => [code, slot(code, taken[code])]))
}

const pick = (day: CourtDay, ...codes: number[]) => codes.map(code => day[code]!)
/**
 * The roles differ in their exemptions: a trainer may exceed the maximum length but must not leave
 * a hole, while staff may do both.
 */
const member = { isAdmin: false, isStaff: false, isTrainer: false, membership: undefined }
const trainer = { ...member, isTrainer: true }
const cashier = { ...member, isStaff: true }
const halfHours = { reservation_duration: 30, reservation_hole: 0 } as const
const hours = { reservation_duration: 60, reservation_hole: 0 } as const

describe('a court’s day', () => {
  it('shows each booking once, on its last slot, also at the end of the day', () => {
    // Booking 5 covers three slots and booking 6 two, so only 1100 and 1200 are drawn.
    const day = dayOf(1000, 1200, 50, { 1000: 5, 1050: 5, 1100: 5, 1150: 6, 1200: 6 })
    expect(rules.drawnSlots(day, 50).map(drawn => drawn.time)).toEqual([1100, 1200])
  })

  it.each([
    ['10:30', [1050, 1100]],
    ['10:31', [1100]],
  ])('shows members only the slots that haven’t started at %s', (time, expected) => {
    // The clock stands 30 seconds past the minute. At 10:30:30 the slot 1050 is still shown, at
    // 10:31:30 it is gone: a slot stays through the minute in which it starts.
    const now = new Date(`2026-06-01T${time}:30`)
    const day = dayOf(1000, 1100, 50)
    expect(rules.visibleSlots(day, now, false, now).map(shown => shown.time)).toEqual(expected)
    expect(rules.visibleSlots(day, now, true, now)).toHaveLength(3)
    // On a later day members see all slots, on a past day none. With true as the third argument,
    // past slots stay visible.
    expect(rules.visibleSlots(day, new Date('2026-06-02T00:00'), false, now)).toHaveLength(3)
    expect(rules.visibleSlots(day, new Date('2026-05-31T00:00'), false, now)).toEqual([])
    expect(rules.visibleSlots(day, new Date('2026-05-31T00:00'), true, now)).toHaveLength(3)
  })
})

describe('the chosen slots', () => {
  it('include the free slots between the first and the last', () => {
    const day = dayOf(1000, 1200, 50, { 1050: 9 })
    // The slots are picked in reverse order and come back sorted. 1050 lies between them but
    // belongs to booking 9, so it is left out.
    expect(rules.slotsToBook(pick(day, 1150, 1000), day).map(chosen => chosen.time)).toEqual([1000, 1100, 1150])
    expect(rules.slotsToBook([], day)).toEqual([])
  })

  // Only the first and the last slot are picked, so the limit must count the whole span. For
  // members it is two hours: 1000 to 1150 is four half hours and passes, 1000 to 1200 is five and
  // fails.
  it.each([
    ['two hours of 60 minutes', hours, member, [1000, 1100], true],
    ['three hours', hours, member, [1000, 1200], false],
    ['four half hours', halfHours, member, [1000, 1150], true],
    ['five half hours', halfHours, member, [1000, 1200], false],
    ['a trainer', hours, trainer, [1000, 1500], true],
    ['a cashier', hours, cashier, [1000, 1500], true],
  ] as const)('have a maximum length: %s', (_, court, booker, codes, allowed) => {
    const day = dayOf(800, 2100, court.reservation_duration === 60 ? 100 : 50)
    expect(rules.withinSpanLimit(pick(day, ...codes), court, booker)).toBe(allowed)
  })

  // Choosing 850 leaves only 800 free before it, which is a hole; choosing 900 leaves two half
  // hours, which isn't. At the other end, 2050 and 2100 leave only 2150.
  it.each([
    ['one free half hour before it', {}, [850], member, true],
    ['two free half hours before it', {}, [900], member, false],
    ['a booking and one free half hour before it', { 800: 7 }, [900], member, true],
    ['one free half hour at the end of the day', {}, [2050, 2100], member, true],
    ['the end of the day', {}, [2150], member, false],
    ['another booking right before it', { 800: 7 }, [850], member, false],
    ['a trainer', {}, [850], trainer, true],
    ['staff', {}, [850], cashier, false],
  ])('must not leave a single free half hour: %s', (_, taken, codes, booker, hole) => {
    const day = dayOf(800, 2150, 50, taken)
    const date = new Date(2026, 5, 1)
    // The current time is the day before, so no slot has started and only the bookings matter.
    expect(rules.leavesHole(pick(day, ...codes), day, halfHours, booker, date, new Date(2026, 4, 31))).toBe(hole)
    // With reservation_hole 1, none of these choices counts as leaving a hole.
    expect(rules.leavesHole(pick(day, ...codes), day, { ...halfHours, reservation_hole: 1 }, booker, date)).toBe(false)
  })

  it('may follow directly after a half hour that has started', () => {
    const day = dayOf(800, 2150, 50, { 950: 7 })
    const leavesHole = (time: string) => rules.leavesHole(pick(day, 1050, 1100), day, halfHours, member, new Date(2026, 5, 1), new Date(`2026-06-01T${time}`))
    // Booking 7 ends at 10:00, so only the slot 1000 is free before the choice. At 09:50 it could
    // still be booked and would be a hole; at 10:10 it has started and no longer counts.
    expect([leavesHole('09:50'), leavesHole('10:10')]).toEqual([true, false])
    // On an empty court, one free half hour may be between.
    const empty = dayOf(800, 2150, 50)
    expect(rules.leavesHole(pick(empty, 1100), empty, halfHours, member, new Date(2026, 5, 1), new Date('2026-06-01T10:10'))).toBe(false)
  })

  it('are replaced by a tap beyond another user’s booking', () => {
    const day = dayOf(1000, 1300, 50, { 1150: 7 })
    const tap = (chosen: number[], code: number) => rules.toggleSlot(pick(day, ...chosen), day[code]!, day).map(({ time }) => time)
    // A tap extends the choice without filling the gap, changes nothing between two chosen slots,
    // and removes a chosen slot at the end.
    expect([tap([1000], 1100), tap([1000, 1100], 1050), tap([1000, 1100], 1100)]).toEqual([[1000, 1100], [1000, 1100], [1000]])
    // The booking at 1150 separates 1100 from 1200, so a tap across it starts a new choice. 1250
    // and 1200 are on the same side; the new slot is appended, not sorted in.
    expect([tap([1000, 1100], 1200), tap([1250], 1100), tap([1250], 1200)]).toEqual([[1200], [1100], [1250, 1200]])
  })
})

describe('prices', () => {
  // 10 per cent off 7.5 is 6.75, rounded to 7. An amount in euros isn't rounded: 7.5 - 2 = 5.5.
  it.each([
    ['per cent, rounded to whole euros', 7.5, { has_discount: true, discount_type: 2, discount_amount: 10 }, 7],
    ['euros off', 7.5, { has_discount: true, discount_type: 1, discount_amount: 2 }, 5.5],
    ['never below 0', 1, { has_discount: true, discount_type: 1, discount_amount: 2 }, 0],
    ['no discount', 7.5, { has_discount: false, discount_type: 1, discount_amount: 2 }, 7.5],
    ['no membership', 7.5, undefined, 7.5],
  ] as const)('%s', (_, price, membership, expected) => {
    expect(rules.slotPrice(price, membership, false)).toBe(expected)
    // With true as the third argument, the full price applies despite a discount.
    expect(rules.slotPrice(price, membership, true)).toBe(price)
  })
})

// Days become weeks by rounding to the nearest: 30 / 7 is about 4.3 and gives 4, 60 / 7 is about
// 8.6 and gives 9.
it.each([[0, 0], [7, 1], [14, 2], [30, 4], [60, 9], [90, 13], [360, 51]])('%i days ahead allow %i repeats', (days, weeks) => {
  const booker = { ...member, membership: { max_reservation_span: days } }
  expect(rules.repeatLimit(booker, false)).toBe(weeks)
  // With true as the second argument, the membership's span no longer matters: the limit is 1,
  // even for 0 days, and 52 for administrators.
  expect(rules.repeatLimit(booker, true)).toBe(1)
  expect(rules.repeatLimit({ ...booker, isAdmin: true }, true)).toBe(52)
})

it('counts the hours of bookings in which the team is the first side; a booking for a match counts with the match’s sides', () => {
  const [from, to] = ['2026-06-01T10:00:00Z', '2026-06-01T12:00:00Z']
  const own = { players: [{ id: 6 }, { id: 7 }], game: null, from, to }
  const guest = { players: [{ id: 7 }, { id: 6 }], game: null, from, to }
  const match = { players: [{ id: 6 }], from, to, game: { id: 1, players: [{ id: 7 }], reservation: { id: 2, from, to } } }
  // Each booking lasts two hours. Player 6 is first only in `own`. Player 7 is first in `guest`
  // and in the match's own list, which replaces the booking's list: 2 + 2 = 4.
  expect(rules.activeHours([own, guest, match] as never, 6)).toBe(2)
  expect(rules.activeHours([own, guest, match] as never, 7)).toBe(4)
})

it('knows which days are too far ahead for a membership', () => {
  const now = new Date('2026-06-01T22:00')
  // Calendar days count, not hours: 8 June at 23:00 is more than 7 × 24 hours away but still
  // allowed, and midnight an hour later isn't.
  expect(rules.isTooFarAhead(new Date('2026-06-08T23:00'), { max_reservation_span: 7 }, now)).toBe(false)
  expect(rules.isTooFarAhead(new Date('2026-06-09T00:00'), { max_reservation_span: 7 }, now)).toBe(true)
  // A span of 0 excludes even the current day. Without a membership there is no limit.
  expect(rules.isTooFarAhead(now, { max_reservation_span: 0 }, now)).toBe(true)
  expect(rules.isTooFarAhead(new Date('2026-05-31T23:00'), { max_reservation_span: 0 }, now)).toBe(false)
  expect(rules.isTooFarAhead(new Date('2030-01-01'), undefined, now)).toBe(false)
})

it('doesn’t mistake the id of a school group for a user id', () => {
  const training = slot(1000, 5, { type: 'school_group', players: [{ id: 6, display_name: 'A', image: null, membership: '' }] })
  expect(rules.takesPart(training, 6)).toBe(false)
  expect(rules.isOwnSingleBooking(training, 6)).toBe(false)
  // The same slot with type 'players' does count as the user's own, so the type alone makes the
  // difference.
  expect(rules.isOwnSingleBooking({ ...training, type: 'players' }, 6)).toBe(true)
})
