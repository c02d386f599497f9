/*
 * Tests the conversion between real moments and the club's local time on a device in another time
 * zone. The expected values are those of a club two hours ahead of UTC in summer and one in
 * winter.
 */
import { expect, it, vi } from 'vitest'
import { computed } from 'vue'
import { beginOfDay, dayOf, showDate, showDeviceDate } from './dates'
import type { PlayingCourt, ReservationSlot } from '@/models/PlayingCourt'
import { hasStarted } from '@/rules/booking'
import { clubTime, midnightOf, momentOf } from './clubTime'
import { termSlot } from '@/rules/term'

// A browser in New Zealand: evening in the club is the next morning there.
vi.hoisted(() => (process.env.TZ = 'Pacific/Auckland'))

// Only values that name a zone are converted. The last three, without one, already count as club
// time and keep their hour.
it.each([
  ['2026-07-01T16:00:00Z', '01.07. 18:00'],
  ['2026-01-31T23:30:00Z', '01.02. 00:30'],
  ['2026-07-01T18:00:00+02:00', '01.07. 18:00'],
  ['2026-07-01T18:00:00', '01.07. 18:00'],
  ['2026-07-01', '01.07. 00:00'],
  [new Date(2026, 6, 1, 18), '01.07. 18:00'],
])('%s is shown in the club’s time zone as %s', (value, text) => expect(showDate(value, 'DD.MM. HH:mm')).toBe(text))

// New Zealand is 12 hours ahead of UTC in July, so 16:00 becomes 04:00 on the next day.
it('messages show the device’s time', () => expect(showDeviceDate('2026-07-01T16:00:00Z', 'DD.MM. HH:mm')).toBe('02.07. 04:00'))

it('the current day and the started hours follow the club’s time zone, and converting back returns the same moment', () => {
  vi.useFakeTimers({ now: new Date('2026-07-01T16:10:00Z') })
  const today = new Date(2026, 6, 1)
  // It is 18:10 in the club, between the two hours, but already 2 July on the device.
  expect([dayOf(), hasStarted(1800, today), hasStarted(1850, today)]).toEqual(['2026-07-01', true, false])
  expect(momentOf(clubTime()).toISOString()).toBe('2026-07-01T16:10:00.000Z')
  expect(dayOf(termSlot({} as ReservationSlot, {} as PlayingCourt, today).date)).toBe('2026-07-01')
  vi.useRealTimers()
})

// For the second moment, momentOf's first offset leads to 02:30 UTC, an hour late; the offset
// found there corrects it to 01:30.
it.each(['2026-03-28T23:30:00Z', '2026-03-29T01:30:00Z', '2026-10-25T02:30:00Z'])('converts back on nights when the clocks change: %s', moment =>
  expect(Date.parse(moment)).toBe(momentOf(clubTime(moment)).getTime()))

// The years 2 and 20 would become 1902 and 1920 in the Date constructor.
it.each(['0002-03-01', '0020-03-01', '0202-03-01', '2027-03-01'])('a field keeps the day %s while its year is typed', day => expect(dayOf(beginOfDay(day))).toBe(day))

// Stays last, because it leaves the device in New York while earlier tests rely on New Zealand.
it('updates the shown times when the user travels to another time zone', () => {
  const day = computed(() => midnightOf('2026-07-01'))
  const before = day.value.getTime()
  process.env.TZ = 'Europe/Zagreb'
  document.dispatchEvent(new Event('visibilitychange'))
  expect(showDate('2026-07-01T16:00:00Z', 'HH:mm')).toBe('18:00')
  // Midnight in Zagreb comes 10 hours after midnight in Auckland, so the computed value must have
  // been calculated again.
  expect([showDate(day.value, 'DD.MM. HH:mm'), day.value.getTime() - before]).toEqual(['01.07. 00:00', 10 * 3_600_000])
  process.env.TZ = 'America/New_York'
  document.dispatchEvent(new Event('visibilitychange'))
  expect([showDate('2026-07-01T16:00:00Z', 'HH:mm'), showDate(day.value, 'DD.MM. HH:mm')]).toEqual(['18:00', '01.07. 00:00'])
})
