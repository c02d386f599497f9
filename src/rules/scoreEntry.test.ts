import { expect, it } from 'vitest'
import type { Score } from '@/models/MatchResult'
import {
  finalScore, isDecided, leftArrow, mayHaveMatchTieBreak, mayHaveTieBreak, newScore, nextSet, openMatchTieBreak, resetMatchTieBreak, storedScore, updateScorePlayer,
  updateTieBreak, type ScoreEntry,
} from './scoreEntry'

/** Taps games set by set, as a player does. */
const entered = (...sets: Score[]) =>
  sets.reduce((score, [first, second], i) => updateScorePlayer(updateScorePlayer(i ? nextSet(score) : score, first, 0), second, 1), newScore())
const sets = (score: ScoreEntry) => finalScore(score).sets

it('ends a match once somebody has won more sets', () => {
  expect([entered([0, 0]), entered([6, 4]), entered([6, 4], [4, 6]), entered([6, 4], [6, 2])].map(isDecided)).toEqual([false, true, false, true])
})

it('keeps a tie-break of a set won by one game only', () => {
  const close = updateTieBreak(updateTieBreak(entered([7, 6]), 7, 0), 4, 1)
  expect(mayHaveTieBreak(close)).toBe(true)
  expect(finalScore(close).tie_break[0]).toEqual([7, 4])
  const turned = updateScorePlayer(updateScorePlayer(close, 6, 0), 7, 1)
  expect(finalScore(turned).tie_break[0]).toEqual([4, 7])
  const corrected = updateScorePlayer(close, 4, 1)
  expect(mayHaveTieBreak(corrected)).toBe(false)
  expect(finalScore(corrected).tie_break[0]).toEqual([0, 0])
})

it('writes the match tie-break after the last set played, from whichever set it is opened', () => {
  const level = entered([6, 4], [4, 6])
  expect(mayHaveMatchTieBreak(level)).toBe(true)
  const decided = updateScorePlayer(updateScorePlayer(openMatchTieBreak(leftArrow(level)!), 10, 0), 8, 1)
  expect(sets(decided)).toEqual([[6, 4], [4, 6], [10, 8], [0, 0], [0, 0]])
  expect(isDecided(decided)).toBe(true)
  expect(sets(resetMatchTieBreak(decided))).toEqual(level.sets)

  const second = updateScorePlayer(updateScorePlayer(leftArrow(decided)!, 6, 0), 2, 1)
  expect(sets(second)).toEqual([[6, 4], [6, 2], [0, 0], [0, 0], [0, 0]])
})

it('has no place for a match tie-break after five sets', () => {
  const long = entered([6, 4], [4, 6], [6, 4], [4, 6], [6, 6])
  expect(mayHaveMatchTieBreak(long)).toBe(true)
  expect(mayHaveMatchTieBreak(entered([6, 4], [4, 6], [6, 6], [6, 4], [4, 6]))).toBe(false)
})

it('corrects a stored score from how it stands', () => {
  const stored = storedScore({ sets: [[7, 6], [4, 6], [10, 8], [0, 0], [0, 0]], tie_break: [[7, 4], [0, 0], [0, 0], [0, 0], [0, 0]] })
  expect(finalScore(stored)).toEqual({ sets: stored.sets, tie_break: stored.tie_break })
  const corrected = updateScorePlayer(nextSet(stored), 2, 1)
  expect(finalScore(updateScorePlayer(corrected, 6, 0)).sets).toEqual([[7, 6], [6, 2], [0, 0], [0, 0], [0, 0]])
})
