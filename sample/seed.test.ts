// @vitest-environment node
import { expect, it, onTestFinished, vi } from 'vitest'
import { isPlayer } from './booking'
import { moment, onDay } from './clock'
import { seedAll } from './seed'
import { account, users } from './tables/accounts'
import { bookings, type BookingRow } from './tables/bookings'
import { courts } from './tables/courts'

/**
 * Expects rows sorted by `from`, where comparing each with the next is enough: if any two overlap,
 * some neighbours do too. A booking that starts exactly when the one before ends doesn't count.
 */
const overlapping = (rows: BookingRow[]) => rows.filter(({ to }, i) => rows[i + 1] && rows[i + 1]!.from < to)

it.each([
  ['after midnight, on the first day of a month', new Date(2026, 5, 1, 0, 10)],
  ['in the afternoon', new Date(2026, 5, 9, 15, 30)],
  ['on a Saturday evening', new Date(2026, 5, 13, 21, 30)],
  ['in the night before summer time begins', new Date(2026, 2, 28, 23, 0)],
])('the service starts %s: no court or player is booked twice at the same time, and the account `member` plays by the next morning', (_when, start) => {
  // The clock is set before seeding because the seeded dates are relative to now. Only `Date` is
  // faked, so real timers keep running.
  vi.useFakeTimers({ toFake: ['Date'], now: start })
  onTestFinished(() => void vi.useRealTimers())
  seedAll()
  // `overlapping` needs this order, and the filters below keep it. It also makes `find` return the
  // member's next booking.
  const active = bookings.where(({ deleted_at }) => !deleted_at).sort((a, b) => (a.from < b.from ? -1 : 1))
  for (const { id } of courts.rows) expect(overlapping(active.filter(({ court_id }) => court_id === id))).toEqual([])
  const bookingsOf = (userId: number) => active.filter(booking => isPlayer(booking, userId))
  for (const { id } of users.rows) expect(overlapping(bookingsOf(id))).toEqual([])
  expect(bookingsOf(account.member).find(({ from }) => from > moment())!.from <= moment(onDay(1, 8))).toBe(true)
})
