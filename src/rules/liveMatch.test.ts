/*
 * Plays matches point by point through the scoring functions and checks the score, the server, the
 * umpire's options and the ends of the court. Every function takes a state and returns the next
 * one, so the tests chain them and can branch from an earlier state. The helpers build on each
 * other: points make games, and games make sets. A set or tie-break doesn't close by itself; the
 * tests call the finishing function, as the umpire would.
 */
import { describe, expect, it } from 'vitest'
import {
  cancelTieBreak, resumed, decisions, courtEnds, finishSet, finishTiebreak, isSetWon, hasScore, newMatch, pointActions, pointCall,
  serveMarks, setsSoFar, startTiebreak, tieBreakPoints, type LiveMatchState,
} from './liveMatch'
import type { SideIndex } from './result'

/**
 * A first server must be set before any point, because the end of a game passes the serve to the
 * opponent of whoever is serving.
 */
const begun = (more: Partial<LiveMatchState> = {}): LiveMatchState => ({ ...newMatch(), whoServing: 0, activeTab: 1, ...more })
const score = (state: LiveMatchState, ...points: SideIndex[]) => points.reduce(pointActions.simplePoint, state)
/**
 * Four points in a row win a game only from 0:0 or a similar score without a deficit, so call this
 * between games.
 */
const game = (state: LiveMatchState, side: SideIndex) => score(state, side, side, side, side)
/**
 * The sides win games in turn, so that the score climbs evenly; the side with more games wins the
 * rest at the end.
 */
const games = (state: LiveMatchState, first: number, second: number) => {
  let after = state
  for (let i = 0; i < Math.max(first, second); i++) {
    if (i < first) after = game(after, 0)
    if (i < second) after = game(after, 1)
  }
  return after
}
const calls = (state: LiveMatchState) => `${pointCall(state, 0)}:${pointCall(state, 1)}`

describe('a match as the umpire scores it', () => {
  it('is scored to the end, with advantages, a tie-break and a match tie-break', () => {
    let match = score(begun(), 0, 1, 0, 1, 0, 1)
    expect(calls(match)).toBe('40:40')
    match = score(match, 0)
    expect(calls(match)).toBe('AD:40')
    // The count goes on past 40: 4:3 becomes 4:5, which is called 40:AD. One more point makes 4:6,
    // a lead of two, and ends the game.
    match = score(match, 1, 1)
    expect(calls(match)).toBe('40:AD')
    match = score(match, 1)
    expect(match).toMatchObject({ sets: [[0, 1]], gemOver: 1, whoServing: 1, firstPlayerPoints: 0, secondPlayerPoints: 0 })

    match = games(match, 6, 5)
    expect(match.sets).toEqual([[6, 6]])
    expect(decisions(match)).toEqual({ finishMatch: false, finishSet: false, startTiebreak: true, finishTiebreak: false })
    // Twelve games have been played, so the serve is back with the side that began.
    expect(match.whoServing).toBe(0)
    match = startTiebreak(match)
    const servers: unknown[] = []
    for (const side of [1, 1, 0, 0, 1, 1, 1, 0, 0, 0, 1, 1] as const) {
      servers.push(match.whoServing)
      match = score(match, side)
    }
    // The serve changes whenever the total of points becomes odd: after the first point, then
    // after every second one.
    expect(servers).toEqual([0, 1, 1, 0, 0, 1, 1, 0, 0, 1, 1, 0])
    expect(calls(match)).toBe('5:7')
    match = finishTiebreak(match)
    // The side that received first in the tie-break serves first in the next set, whoever served
    // last.
    expect(match).toMatchObject({ sets: [[6, 7], [0, 0]], whoServing: 1, isTieBreak: false, firstPlayerPoints: 0, secondPlayerPoints: 0 })
    expect([tieBreakPoints(match, 0, 0), tieBreakPoints(match, 0, 1), tieBreakPoints(match, 1, 0)]).toEqual([5, 7, undefined])

    match = games(match, 6, 4)
    expect(decisions(match)).toMatchObject({ finishMatch: false, finishSet: true, startTiebreak: false })
    // A match tie-break is an ordinary tie-break started at 0:0 in a new set. Its winner gets that
    // set 1:0.
    match = startTiebreak(finishSet(match))
    for (let i = 0; i < 8; i++) match = score(match, 0, 1)
    expect(decisions(match)).toEqual({ finishMatch: false, finishSet: false, startTiebreak: false, finishTiebreak: false })
    match = finishTiebreak(score(match, 0, 0))
    expect(match.sets).toEqual([[6, 7], [6, 4], [1, 0], [0, 0]])
    // Tie-break points are stored under the index of their set, so the second set keeps [0, 0].
    expect(match.tieBreak).toEqual([[5, 7], [0, 0], [10, 8], [0, 0], [0, 0]])
    // The empty set added after the tie-break doesn't get in the way: a set at 0:0 is level but
    // unplayed, and the sets stand at 2:1.
    expect(decisions(match).finishMatch).toBe(true)
  })

  it('gives the set to the side that leads in the tie-break, even if the other side won the last point', () => {
    // The points stand at 7:1. The set goes by these points, not by wonPoint, which is 1.
    const closed = finishTiebreak(score(startTiebreak(begun({ sets: [[6, 6]] })), 0, 0, 0, 0, 0, 0, 0, 1))
    expect(closed.sets[0]).toEqual([7, 6])
  })

  it.each([[[5, 3], false], [[6, 5], false], [[6, 4], true], [[5, 7], true]] as [[number, number], boolean][])('%j: the set is won: %s', (set, expected) => {
    expect(isSetWon({ sets: [[6, 0], set] })).toBe(expected)
  })

  // A set in progress counts for the side that leads it: 3:4 makes the sets 1:1, so the third
  // match can't end yet.
  it.each([
    [[[6, 4], [4, 6], [0, 0]], false],
    [[[6, 4], [4, 6], [1, 0]], true],
    [[[6, 4], [3, 4]], false],
    [[[6, 4], [0, 0]], true],
  ] as [[number, number][], boolean][])('%j: the umpire can end the match: %s', (sets, expected) => {
    expect(decisions(begun({ sets })).finishMatch).toBe(expected)
  })

  it('has a maximum of five sets', () => {
    const fifth = begun({ sets: [[6, 0], [0, 6], [6, 0], [0, 6], [6, 6]] })
    expect(finishTiebreak(score(startTiebreak(fifth), 1)).sets).toHaveLength(5)
    // At 7:6 the set has a leader, but no sixth set may be opened.
    expect(decisions(game(fifth, 0)).finishSet).toBe(false)
  })

  it('restores the score and the server if a tie-break is cancelled', () => {
    const before = begun({ sets: [[3, 3]], whoServing: 1 })
    // Games, points and tie-break points are as before; only the traces of the last action and the
    // first server of the tie-break remain.
    expect(cancelTieBreak(score(startTiebreak(before), 0, 0, 1))).toMatchObject({ ...before, serverAfterTieBreak: 1, wonPoint: 1, actionType: 'simple1' })
  })

  it.each([
    ['an ace', 'serveAce', 1, { points: [0, 1], actionType: 'ace' }],
    ['a double fault', 'serveFault', 1, { points: [1, 0], actionType: 'serveFault' }],
    ['a winner', 'winner', 0, { points: [1, 0], actionType: 'winner0' }],
    ['a forced error', 'forcedError', 0, { points: [0, 1], actionType: 'forcedError0' }],
    ['an unforced error', 'unforcedError', 1, { points: [1, 0], actionType: 'unforcedError1' }],
  ] as const)('gives the point for %s on the second serve to the right side, and the next serve is a first serve', (_, action, side, { points, actionType }) => {
    // The first fault changes no points and leaves the server one serve. Every action below
    // therefore starts on the second serve.
    const second = pointActions.serveFault(begun({ whoServing: 1 }), 1)
    expect([second.firstPlayerPoints, second.secondPlayerPoints, serveMarks(second, 1)]).toEqual([0, 0, 1])
    const after = pointActions[action](second, side)
    expect([after.firstPlayerPoints, after.secondPlayerPoints]).toEqual(points)
    expect(after).toMatchObject({ actionType, wonPoint: points[0] ? 0 : 1 })
    expect([serveMarks(after, 0), serveMarks(after, 1)]).toEqual([0, 2])
  })
})

describe('a match that has a score', () => {
  it.each([
    ['no state', null, false],
    ['a new match', newMatch(), false],
    ['a point', score(begun(), 1), true],
    ['a set before the live scoring',{ ...newMatch(), sets: [[6, 3]] }, true],
  ] as [string, LiveMatchState | null, boolean][])('%s', (_, state, expected) => expect(hasScore(state)).toBe(expected))

  it('starts with the sets that were entered, up to the first gap', () => {
    expect(setsSoFar([[6, 3], [2, 1], [0, 0]])).toEqual([[6, 3], [2, 1]])
    expect(setsSoFar([[6, 3], [0, 0], [4, 2]])).toEqual([[6, 3]])
    // The gap is the very first set, so nothing is left and the match starts at 0:0; later sets
    // are dropped.
    expect(setsSoFar([[0, 0], [1, 0], [0, 0]])).toEqual([[0, 0]])
  })

  it('continues with the next point if it was saved while the last action was highlighted', () => {
    expect(resumed({ ...begun(), activeTab: 2, actionType: 'winner0' })).toMatchObject({ activeTab: 1, actionType: '' })
    // Without a highlighted action the rally is still going on, so the umpire stays at step 2.
    expect(resumed({ ...begun(), activeTab: 2 }).activeTab).toBe(2)
  })
})

describe('the sides as the umpire sees them', () => {
  const isTurned = (sets: [number, number][], more: Partial<LiveMatchState> = {}, isSwapped = false) =>
    courtEnds(begun({ sets, ...more }), isSwapped).isTurned

  it('change after the first game and then after every second one; the umpire can swap them', () => {
    // The ends have changed half the number of games, rounded up: 0, 1, 1, 2, 2 and 34 times. An
    // odd number means turned.
    expect([0, 1, 2, 3, 4, 68].map(games => isTurned([[games, 0]]))).toEqual([false, true, true, false, false, false])
    expect([0, 1].map(games => isTurned([[games, 0]], {}, true))).toEqual([true, false])
  })

  it('change after the odd games of each set, also if the previous set had an odd number of games', () => {
    // 6:3 and 6:4 both give five changes, as the change after the last game of an odd set is
    // included. At 2:1 in the next set there are two more, seven in all.
    const afterNineGames = [[0, 0], [1, 0], [1, 1], [2, 1]].map(second => isTurned([[6, 3], second as [number, number]]))
    expect(afterNineGames).toEqual([true, false, false, true])
    const afterTenGames = [[0, 0], [1, 0], [1, 1], [2, 1]].map(second => isTurned([[6, 4], second as [number, number]]))
    expect(afterTenGames).toEqual([true, false, false, true])
  })

  it('show the serve at the server’s end, for both first servers', () => {
    // The server alternates with each game, so at an odd number of games the other side serves.
    const servesRight = (whoServing: SideIndex) => [0, 1, 2, 3, 4].map(games =>
      courtEnds(begun({ sets: [[games, 0]], whoServing: games % 2 ? (whoServing ? 0 : 1) : whoServing }), false).isServerRight)
    expect(servesRight(0)).toEqual([false, false, true, true, false])
    expect(servesRight(1)).toEqual([true, true, false, false, true])
  })

  it('change after every six points of a tie-break and once after the set', () => {
    let match = startTiebreak(begun({ sets: [[6, 6]] }))
    // The twelve games give six changes. Six points add one and twelve add two, so the sides are
    // turned at 6 and 11 points but not at 12.
    const seen = [5, 6, 11, 12].map(points =>
      courtEnds(score(match, ...Array.from({ length: points }, (_, i) => (i % 2) as SideIndex)), false).isTurned)
    expect(seen).toEqual([false, true, true, false])

    // Now 19 points are played: three changes on top of six. Closing the set at 7:6 raises the
    // changes for games to seven, which makes ten.
    match = score(match, 0, 0, 0, 0, 0, 0, 0)
    expect(courtEnds(match, false).isTurned).toBe(true)
    match = finishTiebreak(match)
    expect(courtEnds(match, false).isTurned).toBe(false)
    expect(courtEnds(game(match, 1), false).isTurned).toBe(true)
  })
})
