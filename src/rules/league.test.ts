/*
 * Checks the rules for leagues, and a few that tournaments share, on small hand-made objects. One
 * league with two groups serves the lookups of positions and of competitors without a group; the
 * other cases build just the fields that their rule reads. Rules that depend on the date get a
 * fixed `now` or `today`, so the results don't change with the clock.
 */
import { describe, expect, it } from 'vitest'
import { daysLeft, isDayOver, isLeagueOver, takesEntries, leaguePage, roundReached } from './competition'
import { isStillOpen, countSurplusMatches, movesDown, movesUp, openFirst, findGroupRank, pointsIn, progressOf, signed, competitorsWithoutGroup } from './league'
import { League } from '@/models/League'
import { Tournament } from '@/models/Tournament'
import type { Game } from '@/models/Game'

const team = (id: number, ...players: number[]) => ({
  id,
  players: players.map(player => ({ id: player })),
  pivot: { score: null, freeze: null },
})
/**
 * Competitor 2 is second in group 6, and competitor 9 is in no group. Match 8 has no players, so
 * it must not be counted for anyone.
 */
const league = new League({
  id: 1,
  players: [team(1, 1), team(2, 2), team(9, 9)],
  groups: [
    { id: 5, players: [team(1, 1)], games: [] },
    { id: 6, players: [team(3, 3), team(2, 2)], games: [{ id: 7, players: [team(2, 2), team(3, 3)] }, { id: 8, players: [] }] },
  ],
})
/**
 * Months count from 0, so this is 10 June. The late hour shows that a day lasts until its end.
 */
const now = new Date(2026, 5, 10, 22, 0)

describe('a league', () => {
  it('finds a competitor’s position, and the competitors without a group', () => {
    expect(findGroupRank(league, ({ id }) => id === 2)).toMatchObject({ group: { id: 6 }, position: 2, matches: [{ id: 7 }] })
    expect(findGroupRank(league, ({ id }) => id === 9)).toBeUndefined()
    expect(competitorsWithoutGroup(league).map(({ id }) => id)).toEqual([9])
  })

  it('marks the first places to move up and the last to move down, also if they overlap', () => {
    const marks = (up: number, down: number) => [1, 2, 3].map(place => `${movesUp(place, up) ? '+' : ''}${movesDown(place, 3, down) ? '-' : ''}`)
    expect(marks(1, 1)).toEqual(['+', '', '-'])
    // With three places, 2 is within the first two and also above 3 - 2 = 1, so it gets both
    // marks.
    expect(marks(2, 2)).toEqual(['+', '+-', '-'])
    expect(marks(0, 0)).toEqual(['', '', ''])
  })

  it('shows the share of played matches, and 0 without matches', () => {
    expect(progressOf([{ played_at: 'x' }, { played_at: null }, { played_at: null }])).toEqual({ played: 1, total: 3, share: 33 })
    // Without matches the share is set to 0, because 0 / 0 would give NaN.
    expect(progressOf()).toEqual({ played: 0, total: 0, share: 0 })
  })

  it('counts matches that were given up or cancelled as finished', () => {
    const result = {} as Game['result']
    const games = [
      { result: null, is_surrendered: null },
      { result: null, is_surrendered: 0 },
      { result: null, is_surrendered: 2 },
      { result: null, is_surrendered: 3 },
      { result, is_surrendered: null },
    ] as const
    expect(games.map(isStillOpen)).toEqual([true, true, false, false, false])
  })

  it('counts the open matches without a court that are deleted if there are fewer rounds', () => {
    const match = (first: number, second: number, fields: object = {}) =>
      ({ players: [{ id: first }, { id: second }], result: null, is_surrendered: null, reservation: null, ...fields }) as unknown as Game
    // Three pairs meet three times each, with the players in either order. Pair 1 and 2 has two
    // deletable matches, pair 1 and 10 has none, and pair 2 and 10 has two.
    const games = [
      match(1, 2, { result: {} }), match(2, 1), match(1, 2),
      match(1, 10, { result: {} }), match(10, 1, { is_surrendered: 1 }), match(1, 10, { reservation: {} }),
      match(2, 10, { reservation: {} }), match(10, 2), match(2, 10),
    ]
    // For one round each pair has 3 - 1 = 2 matches too many, which gives 2 + 0 + 2 = 4. For two
    // rounds it is one too many: 1 + 0 + 1 = 2.
    expect([1, 2, 3].map(rounds => countSurplusMatches(rounds, games))).toEqual([4, 2, 0])
  })

  it('gives its points to groups without their own', () => {
    const points = (points: number | null) => ({ points, points_loser: null, points_match: null })
    const counting = (custom: 0 | 1, own: number | null) => pointsIn({ ...points(3), groups_custom_points: custom }, points(own)).points
    // Own points of 0 still count as the group's own, because only null means that none are set.
    // Without the league's permission, the group's 5 is ignored.
    expect([counting(0, 5), counting(1, 5), counting(1, 0), counting(1, null)]).toEqual([3, 5, 0, 3])
  })

  it('ends after its last day, or when an administrator finishes it', () => {
    expect(isLeagueOver({ status: '4', finish_date: '2026-06-10' }, now)).toBe(false)
    expect(isLeagueOver({ status: '4', finish_date: '2026-06-09' }, now)).toBe(true)
    expect(isLeagueOver({ status: '4', finish_date: null }, now)).toBe(false)
    // The status alone ends this league, although its last day is a month away.
    expect(isLeagueOver({ status: '5', finish_date: '2026-07-09' }, now)).toBe(true)
  })

  it.each([
    ['0', 'private', 'pyramid', '/liga/3/privat'],
    ['0', 'open', 'pyramid', '/liga/3/open'],
    ['1', 'open', 'elo', '/liga/elo/3/liga_create'],
    ['3', 'open', 'elo', '/liga/elo/3/open-onboarding'],
    ['4', 'private', 'pyramid', '/liga/3'],
  ] as const)('with status %s, %s, %s has its own page', (status, type, classification, page) =>
    expect(leaguePage({ id: 3, status, type, classification })).toBe(page))
})

it('players can sign up until the end of the deadline’s day; a tournament needs a deadline', () => {
  expect(isDayOver('2026-06-10', now)).toBe(false)
  expect(takesEntries(new League({ classification: 'elo', finish_onboarding: null }), now)).toBe(true)
  expect(takesEntries(new League({ classification: 'elo', finish_onboarding: '2026-06-09' }), now)).toBe(false)
  expect(takesEntries(new Tournament({ application_deadline: null }), now)).toBe(false)
})

// The expected text has a real minus sign, not the hyphen that String() writes.
it('writes differences with their sign', () => expect([3, 0, -2].map(signed)).toEqual(['+3', '0', '−2']))

it('sorts the next match with a court first, and played matches last', () => {
  const court = { id: 1, name: 'Teren 1' }
  const game = (id: number, fields: object) => ({ id, result: null, is_surrendered: null, reservation: null, ...fields }) as unknown as Game
  const games = [
    game(1, { result: {} }), game(2, {}), game(3, { is_surrendered: 3 }), game(4, { reservation: { from: '2026-06-12', court } }), game(5, { reservation: { from: '2026-06-11', court } }),
    game(6, { reservation: { from: '2026-06-10', court } }), game(7, { reservation: { from: '2026-06-11', court: null } }),
  ]
  // Match 6 has a booking before today and match 7 has one without a court, so both rank with
  // match 2, which has none. The sort is stable and keeps these three in their given order.
  expect(openFirst(games, '2026-06-11').map(({ id }) => id)).toEqual([5, 4, 2, 6, 7, 3, 1])
})

// 1/8 has seven rounds after it, and 2 to the power of 7 is 128. A round beyond the last one gives
// an empty text.
it.each([['*', 'pobjednik'], ['5/5', 'Finale'], ['3/5', 'etvrtfinale'], ['1/8', '1/128'], ['9/5', '']])('the status %j is shown as %j', (status, name) => expect(roundReached(status)).toBe(name))

it('counts whole days until the end of the last day', () => expect(['2026-06-09', '2026-06-10', '2026-06-13'].map(day => daysLeft(day, now))).toEqual([-1, 0, 3]))
