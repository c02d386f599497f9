/*
 * Checks how a result is read and who may act on it. Sets won and tie-breaks come from the scores,
 * and the winner from the scores together with the `winner` field. The rights build on this, since
 * a result without a winner can't be confirmed. They also depend on the viewer's part in the
 * match, the club and what is already verified.
 */
import { describe, expect, it } from 'vitest'
import { settings } from '@/app/settings'
import { MatchResult, type Score } from '@/models/MatchResult'
import type { SignedInUser } from '@/models/User'
import { anyTieBreak, closeTieBreak, playedSets, rightsOver, setsWon, winningSide } from './result'

/**
 * The 0:0 sets are level, so they count for neither side.
 */
const sets: Score[] = [[7, 6], [6, 4], [10, 8], [0, 0], [0, 0]]

describe('sets', () => {
  it('count if one side won them; so does a match tie-break', () => {
    expect(playedSets(sets)).toEqual([0, 1, 2])
    expect([setsWon(sets, 0), setsWon(sets, 1)]).toEqual([3, 0])
  })

  it('show their tie-break, if there was one', () => {
    // The 6:4 set has tie-break points as well. `closeTieBreak` leaves them out because the set
    // was won by two games.
    const result = { sets, tie_break: [[7, 4], [3, 0], [0, 0], [0, 0], [0, 0]] as Score[] }
    expect([0, 1, 2].map(set => anyTieBreak(result, set))).toEqual([[7, 4], [3, 0], undefined])
    expect([0, 1, 2].map(set => closeTieBreak(result, set))).toEqual([[7, 4], undefined, undefined])
    expect(anyTieBreak({ sets }, 0)).toBeUndefined()
  })
})

// A `winner` of 0 is treated like null: with one set each, there is still no winner.
it('the winner is the first side, unless the back end names the second or both have won the same number of sets', () => {
  const won = (winner: 0 | 1 | null, ...sets: Score[]) =>
    winningSide(new MatchResult({ winner, sets, players: [{ id: 1 }, { id: 2 }] }))?.id
  expect([won(null, [6, 4]), won(0, [6, 4]), won(1, [4, 6]), won(0, [6, 4], [4, 6])]).toEqual([1, 1, 2, undefined])
})

describe('rights over a result', () => {
  // A pair gets an id of its own, such as 111 for players 11 and 13, so its members are recognised
  // by their player ids. `verified` 0 means that this side still has to confirm.
  const side = (verified: 0 | 1, ...ids: number[]) => ({
    id: ids.length > 1 ? 100 + ids[0]! : ids[0]!,
    players: ids.map(id => ({ id })),
    pivot: { verified },
  })
  // The same sides serve twice: `rightsOver` reads ids and `pivot` from `players`, and the members
  // of each side from `teams`.
  const result = (sides: object[], more = {}) =>
    new MatchResult({ sets, players: sides, teams: sides, verified: null, verified_at: null, non_member: false, club_id: 1, ...more })
  // `admin` lists club ids. The results belong to club 1, so an administrator of club 2 gets no
  // rights.
  const user = (id: number, ...admin: number[]) => ({ id, admin, team: { id } }) as SignedInUser
  const can = (match: MatchResult, viewer?: SignedInUser) =>
    Object.entries(rightsOver(match, viewer)).filter(([, may]) => may).map(([action]) => action).join()

  const singles = [side(1, 11), side(0, 12)]
  const doubles = [side(0, 11, 13), side(1, 12, 14)]
  // A side that is no member closes dispute and delete for everybody, and leaves confirming to
  // administrators and operators. With one set each, confirming is impossible, but deleting
  // doesn't need a winner.
  it.each([
    ['the side that has to confirm it', singles, {}, user(12), 'confirm,dispute'],
    ['the side that entered it', singles, {}, user(11), 'dispute'],
    ['another user', singles, {}, user(9), ''],
    ['a visitor', singles, {}, undefined, ''],
    ['an administrator', singles, {}, user(9, 1), 'confirm,delete'],
    ['an administrator of another club', singles, {}, user(9, 2), ''],
    ['an operator', singles, {}, user(settings.operatorIds[0]!), 'confirm,delete'],
    ['the pair that has to confirm it', doubles, {}, user(13), 'confirm,dispute'],
    ['the pair that entered it', doubles, {}, user(14), 'dispute'],
    ['a side of a confirmed result', [side(1, 11), side(1, 12)], { verified: 1, verified_at: '2026-01-01' }, user(12), ''],
    ['either side of a result that another user entered', [side(0, 11), side(0, 12)], {}, user(12), 'confirm,dispute'],
    ['a player whose opponent is no member', singles, { non_member: true }, user(12), ''],
    ['an administrator, if a side is no member', singles, { non_member: true }, user(9, 1), 'confirm'],
    ['an administrator who has confirmed such a result', singles, { non_member: true, verified: 1 }, user(9, 1), ''],
    ['an administrator, if there is no winner', singles, { sets: [[6, 4], [4, 6]] }, user(9, 1), 'delete'],
  ])('of %s', (_who, sides, more, viewer, actions) => {
    expect(can(result(sides, more), viewer)).toBe(actions)
  })
})
