/*
 * Checks which rows a table needs for several courts and where a period lies on them, with courts
 * reduced to the two fields that the calculation reads.
 */
import { expect, it } from 'vitest'
import { hoursOf, rowsOf, timetableOf } from './timetable'

const court = (minutes: 30 | 60, ...codes: number[]) => ({
  reservation_duration: minutes,
  parsed_reservations: Object.fromEntries(codes.map(code => [code, {}])),
}) as Parameters<typeof timetableOf>[0][number]

// For 750 and 850, `first` is rounded down to 700, `last` is 850 + 100, and the start at half past
// forces steps of 50.
it.each([
  ['whole hours', [court(60, 800, 900), court(60, 700, 2100)], { first: 700, last: 2200, step: 100 }],
  ['half hours and whole hours', [court(60, 900, 1000), court(30, 850, 900, 2150)], { first: 800, last: 2200, step: 50 }],
  ['whole hours that start at half past', [court(60, 750, 850)], { first: 700, last: 950, step: 50 }],
  ['a court without slots', [court(30), court(60, 800)], { first: 800, last: 900, step: 100 }],
  ['no slots at all', [court(30)], { first: 0, last: 0, step: 100 }],
])('finds the rows for all courts: %s', (_, courts, timetable) => expect(timetableOf(courts)).toEqual(timetable))

it('finds the rows of a time, and the hours beside them', () => {
  const timetable = { first: 800, last: 1050, step: 50 }
  // (850 − 800) / 50 + 1 is row 2. The 250 up to closing time are rounded up to three labels.
  expect([rowsOf(timetable, 850, 1000), hoursOf(timetable)]).toEqual(['2 / 5', [800, 900, 1000]])
})
