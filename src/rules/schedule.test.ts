/*
 * Checks the limits of the schedule's rule against one fixed `now`.
 */
import { expect, it } from 'vitest'
import { clubTime } from '@/app/clubTime'
import { isListed } from './schedule'

const now = clubTime('2026-06-05T16:00:00Z')

// `now` is 16:00, so the limit is 14:00, which is itself excluded: 14:01 is listed, 14:00 isn't.
it.each([
  ['2026-06-05T14:01:00Z', [1, 2], true],
  ['2026-06-05T14:00:00Z', [1, 2], false],
  ['2026-07-05T14:00:00Z', [1, 2], true],
  ['2026-06-05T17:00:00Z', [1], false],
  ['2026-06-05T17:00:00Z', [1, 1], false],
])('a booking from %s with the sides %j is listed: %s', (from, ids, expected) => {
  expect(isListed({ from, players: ids.map(id => ({ id })) }, now)).toBe(expected)
})
