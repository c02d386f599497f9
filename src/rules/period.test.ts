/*
 * Checks the date ranges of reports: `periodOf` for preset spans and `periodFrom` for two picked
 * days. Both give a first day and an exclusive end.
 */
import { expect, it } from 'vitest'
import { periodFrom, periodOf, type PresetSpan } from './period'

// At 22:30 the time of day must not show in the dates. Day.js shortens a date to the month's
// length: 31 March minus a month is 28 February. Sunday counts as day 0, so 2026-12-20 goes back 6
// days to Monday the 14th.
it.each<[PresetSpan, string, string, string]>([
  ['day', '2026-12-31', '2026-12-31', '2027-01-01'],
  ['yesterday', '2026-03-01', '2026-02-28', '2026-03-01'],
  ['week', '2026-12-19', '2026-12-12', '2026-12-19'],
  // Wednesday, Monday, Saturday and Sunday.
  ['last_week', '2026-12-16', '2026-12-07', '2026-12-14'],
  ['last_week', '2026-12-14', '2026-12-07', '2026-12-14'],
  ['last_week', '2026-12-19', '2026-12-07', '2026-12-14'],
  ['last_week', '2026-12-20', '2026-12-14', '2026-12-21'],
  ['month', '2026-03-31', '2026-02-28', '2026-03-31'],
  ['this_month', '2026-12-19', '2026-12-01', '2026-12-20'],
  ['last_month', '2026-01-15', '2025-12-01', '2026-01-01'],
  ['last_365', '2028-02-29', '2027-02-28', '2028-02-29'],
  ['this_year', '2026-12-19', '2026-01-01', '2026-12-20'],
  ['last_year', '2026-12-19', '2025-01-01', '2026-01-01'],
])('%s on %s runs from %s to %s', (span, today, from, to) => expect(periodOf(span, new Date(`${today}T22:30`))).toEqual([from, to]))

it.each([
  ['2026-05-03', '2026-05-05', ['2026-05-03', '2026-05-06']],
  ['2026-05-03', '2026-05-03', ['2026-05-03', '2026-05-04']],
])('a period from %s to %s includes the last day', (first, last, period) =>
  expect(periodFrom([new Date(`${first}T00:00`), new Date(`${last}T00:00`)])).toEqual(period))
