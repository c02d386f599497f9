/*
 * Checks how proposed court times are read from a message, shown, tested for being over and turned
 * into a booking request. The `term` helper builds the slots for these checks.
 */
import { describe, expect, it } from 'vitest'
import { bookingOf, isTermOver, termHours, termsIn, type Term } from './proposal'

const day = (hour: number) => new Date(2026, 5, 3, hour, 30).toISOString()
const term = (times: number[], reservation_duration?: 30 | 60, date = day(12)) =>
  times.map(time => ({ id: 0, time, price: 7, players: [], court: { id: 4, name: 'Court 4', reservation_duration }, date })) as unknown as Term

describe('a proposed court time', () => {
  // Times count hundredths of an hour: 850 is 8:30. The end adds one slot to the last time, so 900
  // ends at 9:30 with half-hour slots. Without a duration, half an hour applies.
  it.each([
    ['8:00 - 9:30', [800, 850, 900], 30],
    ['9:00 - 11:00', [900, 1000], 60],
    ['9:00 - 10:30', [900, 1000], undefined],
  ] as const)('is shown as %s', (hours, times, duration) => expect(termHours(term([...times], duration))).toBe(hours))

  // Only the first slot decides: at 18:31 the term is over although its 19:00 slot is still ahead.
  it('has passed from the minute after its start', () => {
    const offered = term([1850, 1900], 30)
    expect(isTermOver(offered, new Date(2026, 5, 2, 23, 0))).toBe(false)
    expect(isTermOver(offered, new Date(2026, 5, 3, 18, 30))).toBe(false)
    expect(isTermOver(offered, new Date(2026, 5, 3, 18, 31))).toBe(true)
    expect(isTermOver(offered, new Date(2026, 5, 4, 8, 0))).toBe(true)
  })

  it('is booked on its day, with its author first, for any hour in its date', () => {
    // ISO strings are in UTC, so near midnight their date can differ from the local day.
    for (const hour of [0, 23]) {
      const offered = term([900], 60, day(hour))
      expect(bookingOf(offered, { id: 70, player: { id: 5 } }, { id: 6 })).toEqual({
        date: '2026-06-03', times: offered, players: [{ id: 5, type: 'player' }, { id: 6, type: 'player' }], court_id: 4, message_id: 70,
      })
    }
  })
})

it('reads the court times of a message with the earliest slot first, and none from other messages', () => {
  expect(termsIn([term([900, 800, 850]), []]).map(found => found.map(({ time }) => time))).toEqual([[800, 850, 900]])
  expect([termsIn('text'), termsIn([]), termsIn(null)]).toEqual([[], [], []])
})
