/*
 * Plays through the entry of a score as a chain of steps, each of which takes a ScoreEntry and
 * returns a new one. `entered` builds a score from nothing, while `storedScore` starts from saved
 * sets and has to find the deciding set itself. Many checks read the result through `finalScore`,
 * because the entry can still hold a deciding set or tie-break points that are left out there.
 */
import { describe, expect, it } from 'vitest'
import type { Score } from '@/models/MatchResult'
import {
  finalScore, isDecided, leftArrow, mayHaveMatchTieBreak, mayHaveTieBreak, mostGames, newScore, nextSet, openMatchTieBreak,
  resetMatchTieBreak, storedScore, updateScorePlayer, updateTieBreak, type ScoreEntry,
} from './scoreEntry'

/** Enters the games set by set, as a player does. */
const entered = (...sets: Score[]) =>
  sets.reduce(
    (score, [first, second], i) => updateScorePlayer(updateScorePlayer(i ? nextSet(score) : score, first, 0), second, 1),
    newScore(),
  )
const sets = (score: ScoreEntry) => finalScore(score).sets

it('a match is decided when one side has won more sets', () => {
  expect([entered([0, 0]), entered([6, 4]), entered([6, 4], [4, 6]), entered([6, 4], [6, 2])].map(isDecided))
    .toEqual([false, true, false, true])
})

it('only sets won by one game keep their tie-break', () => {
  const close = updateTieBreak(updateTieBreak(entered([7, 6]), 7, 0), 4, 1)
  expect(mayHaveTieBreak(close)).toBe(true)
  expect(finalScore(close).tie_break[0]).toEqual([7, 4])
  // The first step gives 6:6, which has no winner and leaves the points alone. The second gives
  // 6:7 against points of 7:4, so they are swapped.
  const turned = updateScorePlayer(updateScorePlayer(close, 6, 0), 7, 1)
  expect(finalScore(turned).tie_break[0]).toEqual([4, 7])
  // The entry still holds the points after 7:4; only `finalScore` sets them to 0:0.
  const corrected = updateScorePlayer(close, 4, 1)
  expect(mayHaveTieBreak(corrected)).toBe(false)
  expect(finalScore(corrected).tie_break[0]).toEqual([0, 0])
})

it('a match tie-break follows after the last set played, even if it is opened from another set', () => {
  const level = entered([6, 4], [4, 6])
  expect(mayHaveMatchTieBreak(level)).toBe(true)
  // `leftArrow` shows the first set, yet the tie-break opens at index 2.
  const decided = updateScorePlayer(updateScorePlayer(openMatchTieBreak(leftArrow(level)!), 10, 0), 8, 1)
  expect(sets(decided)).toEqual([[6, 4], [4, 6], [10, 8], [0, 0], [0, 0]])
  expect(isDecided(decided)).toBe(true)
  expect(sets(resetMatchTieBreak(decided))).toEqual(level.sets)

  // 6:2 makes it 2:0 in sets, so `finalScore` empties the deciding set at index 2.
  const second = updateScorePlayer(updateScorePlayer(leftArrow(decided)!, 6, 0), 2, 1)
  expect(sets(second)).toEqual([[6, 4], [6, 2], [0, 0], [0, 0], [0, 0]])
})

it('there is no match tie-break after five sets', () => {
  const long = entered([6, 4], [4, 6], [6, 4], [4, 6], [6, 6])
  // Both scores are 2:2 in sets. A level 6:6 doesn't count as played, so the last set played has
  // index 3 here, but 4 in the next check, where no set is left.
  expect(mayHaveMatchTieBreak(long)).toBe(true)
  expect(mayHaveMatchTieBreak(entered([6, 4], [4, 6], [6, 6], [6, 4], [4, 6]))).toBe(false)
})

describe('a stored score that is corrected', () => {
  const stored = (...sets: Score[]) => storedScore({ sets: [...sets, ...newScore().sets].slice(0, 5), tie_break: newScore().tie_break })
  /** Corrects one set and ends the match there. */
  const corrected = (score: ScoreEntry, set: number, [first, second]: Score) => {
    // Steps with `nextSet` instead of setting `activeSet`, because arriving at the deciding set
    // can empty it.
    const there = Array.from({ length: set }).reduce<ScoreEntry>(nextSet, score)
    return sets(updateScorePlayer(updateScorePlayer(there, first, 0), second, 1)).filter(([one, other]) => one !== other).join(' ')
  }

  // Only a set marked as deciding can be dropped. `storedScore` marks the last set played if the
  // sets before it are level, with at least one each: index 2 for 7:6 4:6 10:8, but none for 10:7
  // 10:8 or 6:4 6:4 3:6.
  it.each<[string, Score[], number, Score, string]>([
    ['keeps its match tie-break', [[7, 6], [4, 6], [10, 8]], 0, [6, 4], '6,4 4,6 10,8'],
    ['loses a match tie-break that is no longer needed', [[7, 6], [4, 6], [10, 8]], 1, [6, 2], '7,6 6,2'],
    ['loses a match tie-break that an umpire counted as a game', [[6, 4], [3, 6], [1, 0]], 1, [6, 3], '6,4 6,3'],
    ['loses a third set that is no longer needed', [[6, 1], [3, 6], [7, 6]], 0, [1, 6], '1,6 3,6'],
    ['keeps sets of ten games', [[10, 7], [10, 8]], 0, [10, 6], '10,6 10,8'],
    ['keeps a third set that was played after the match was decided', [[6, 4], [6, 4], [3, 6]], 0, [6, 3], '6,3 6,4 3,6'],
    ['keeps the sets after the third', [[6, 4], [4, 6], [6, 4], [6, 2]], 2, [6, 3], '6,4 4,6 6,3 6,2'],
    ['gets a corrected third set', [[6, 4], [4, 6], [6, 2]], 2, [2, 6], '6,4 4,6 2,6'],
  ])('%s', (_what, before, set, games, after) => expect(corrected(stored(...before), set, games)).toBe(after))

  it('shows a deciding set that is no longer needed as empty, and accepts a new one', () => {
    const turned = updateScorePlayer(updateScorePlayer(nextSet(stored([6, 4], [4, 6], [10, 8])), 6, 0), 4, 1)
    // Arriving here clears the 10:8 together with its mark as deciding. A set entered from now on
    // is therefore kept, even at 2:0 in sets.
    expect(nextSet(turned).sets[2]).toEqual([0, 0])
    expect(sets(updateScorePlayer(nextSet(turned), 6, 1))).toEqual([[6, 4], [6, 4], [0, 6], [0, 0], [0, 0]])
  })
})

// A third set of 10:8 after 6:4 4:6 is in points and is ignored, which leaves 6 + 1 = 7. After
// 10:8 6:10 it is in games, so the highest is 10 and the next choice is 11.
it.each<[string, Score[], number | null | undefined, number]>([
  ['a friendly match', [], undefined, 7],
  ['sets to four games', [], 4, 7],
  ['sets to eight games', [], 8, 9],
  ['sets to ten games', [], 10, 11],
  ['a stored match tie-break', [[6, 4], [4, 6], [10, 8]], undefined, 7],
  ['stored sets of ten games', [[10, 8], [6, 10], [10, 8]], undefined, 11],
])('offers as many games as %s needs', (_what, played, gameInSet, games) => {
  expect(mostGames(storedScore({ sets: [...played, ...newScore().sets].slice(0, 5) }), gameInSet)).toBe(games)
})
