/*
 * Checks the figures of a club report, from revenue to opening hours. Bookings pass through
 * `toReportedBooking` first, so the tests cover that conversion together with the sums built on
 * it.
 */
import { describe, expect, it } from 'vitest'
import { bookedHours, byMember, cancellationRate, cancelsOften, bookerGroupOf, occupancy, openHours, toReportedBooking, revenueOf, selectBookings, amountsByReceiver } from './clubReport'
import type { CourtReservation } from '@/models/CourtReservation'
import { PlayingCourt } from '@/models/PlayingCourt'

const user = (id: number, membership = 'Godišnja') => ({ id, display_name: `Igrač ${id}`, image: null, membership, wallets: [], club_member: {} })
/**
 * By default a booking lasts 1.5 hours, has two prices of 10, is unpaid and has user 6 as its
 * booker.
 */
const booking = (fields: object) => toReportedBooking({
  court: null, from: '2026-07-01T16:00:00Z', to: '2026-07-01T17:30:00Z', type: 'players', prices: [10, 10], is_paid: false, payment_invoice: null,
  school_group_id: null, players: [{ players: [user(6)] }, { players: [user(28, 'Premium')] }], ...fields,
} as unknown as CourtReservation)

describe('a report of the club', () => {
  it('counts each paid amount once', () => {
    const half = { payments: [{ amount: 10 }] }
    // The five bookings count 0, 0, 10, 20 and 20: a settled one counts its full price, without
    // its payments on top.
    expect(revenueOf([booking({}), booking({ payment_invoice: undefined }), booking(half), booking({ ...half, is_paid: true }), booking({ payment_invoice: '12-1-1' })])).toBe(50)
  })

  it('shows how much each member of staff received', () => {
    const inParts = booking({
      payments: [{ amount: 10, receiver_id: 4 }, { amount: 10, receiver_id: 3 }],
      is_paid: true,
      payment_user: { id: 4 },
    })
    const byReceipt = booking({ payment_invoice: '12-1-1', payment_user: { id: 3 } })
    // The payments of the first booking cover its 20, so user 4 gets no second entry for settling
    // it. The other has no payments: its 20 go to user 3, who then has 10 + 20.
    expect([...amountsByReceiver([inParts, byReceipt])]).toEqual([[4, 10], [3, 30]])
  })

  it('compares the booked hours with the opening hours', () => {
    // Weekdays have 9 + 5 hours, weekends 2. The membership's rule repeats 17 to 22, which counts
    // once, and the category's rule must not widen a day to 16 hours.
    const rules = [['0 8-17 * * 1,2,3,4,5', null], ['0 17-22 * * 1-5', null], ['0 17-22 * * 1,2,3,4,5', 3], ['0 8-10 * * 0,6', null], ['0 7-23 * * *', null, 9]]
    const court = new PlayingCourt({
      is_active: true,
      working_hours: rules.map(([cron, membership_id, category_id]) => ({ cron, membership_id, category_id })),
    })
    // Friday to Sunday.
    expect(openHours(court, '2026-07-03,2026-07-06')).toBe(14 + 2 + 2)
    expect(openHours(new PlayingCourt({ ...court, is_active: false }), '2026-07-03,2026-07-06')).toBe(0)
    expect(bookedHours([booking({}), booking({})])).toBe(3)
    expect(occupancy(3, 18)).toBe(17)
    expect(occupancy(0, 0)).toBe(0)
  })

  it('assigns each booking to a group', () => {
    expect(bookerGroupOf(booking({}), [])).toBe('Članovi')
    expect(bookerGroupOf(booking({}), [6])).toBe('treneri')
    // The type decides before the booker does, so the trainer's id changes nothing here.
    expect(bookerGroupOf(booking({ type: 'guest' }), [6])).toBe('gosti')
    expect(bookerGroupOf(booking({ type: 'school_group' }), [6])).toBe('Škola tenisa')
    expect(bookerGroupOf(booking({ type: 'special', players: [] }), [])).toBe('posebniTermini')
  })

  it('filters the bookings of one group', () => {
    const all = [booking({}), booking({ players: [{ players: [user(7, 'Osnovna')] }] }), booking({ type: 'school_group', school_group_id: 4 })]
    // Group 5 matters only for the tennis school: it doesn't narrow the members, but excludes the
    // training of group 4.
    const chosen = { kind: 'Članovi', memberships: [], groups: [5], trainers: [] } as const
    expect(selectBookings(all, chosen, [])).toHaveLength(2)
    expect(selectBookings(all, { ...chosen, memberships: ['Osnovna'] }, [])).toEqual([all[1]])
    expect(selectBookings(all, { ...chosen, kind: 'Škola tenisa' }, [])).toEqual([])
  })

  it('lists the members with the most hours first', () => {
    const alone = booking({ players: [{ players: [user(28)] }] })
    // Each player gets the full 1.5 hours of a shared booking.
    expect(byMember([booking({}), alone]).map(({ id, bookings, hours }) => [id, bookings, hours])).toEqual([[28, 2, 3], [6, 1, 1.5]])
  })
})

it.each([
  [4, 1, 25, false],
  [7, 2, 29, true],
  [0, 0, 0, false],
])('%i bookings, %i of them cancelled: %i %%', (reservations_count, inactive_reservations_count, rate, often) => {
  const counts = { reservations_count, inactive_reservations_count }
  expect(cancellationRate(counts)).toBe(rate)
  // The rate is compared after rounding: 2 of 7 is 28.57, so 29.
  expect(cancelsOften(counts)).toBe(often)
})
