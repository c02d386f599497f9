import type { MatchResult, Score } from '@/models/MatchResult'
import { playedSets, setsWon, type Place } from './result'

/** A score on its way into the entry dialog. */
export interface ScoreEntry {
  /** Always five, as in a result. */
  sets: Score[]
  tie_break: Score[]
  /** The set shown. */
  activeSet: number
  /** The points of its tie-break are being entered. */
  inTieBreak?: boolean
  /** The place of the match tie-break among the sets. */
  matchTieBreak?: number
}

const five = (): Score[] => Array.from({ length: 5 }, (): Score => [0, 0])
const lastSet = 4

export const newScore = (): ScoreEntry => ({ sets: five(), tie_break: five(), activeSet: 0 })

/** A stored score to correct. Ten points and more are no games: that is the match tie-break. */
export function storedScore({ sets, tie_break }: Pick<MatchResult, 'sets' | 'tie_break'>): ScoreEntry {
  const matchTieBreak = sets.findIndex(set => Math.max(...set) >= 10)
  return { sets, tie_break: tie_break ?? five(), activeSet: 0, matchTieBreak: matchTieBreak < 0 ? undefined : matchTieBreak }
}

/** 0 to so many: what a tap may choose from. */
export const upTo = (highest: number) => Array.from({ length: highest + 1 }, (_, i) => i)

const isLevel = ([first, second]: Score) => first === second
const differByOne = ([first, second]: Score) => Math.abs(first - second) === 1
const withPoints = ([first, second]: Score, value: number, place: Place): Score => (place ? [first, value] : [value, second])
const inSet = (scores: Score[], set: number, score: Score) => scores.map((other, i) => (i === set ? score : other))

/** Sets that a side gave up or won before the match tie-break. */
const setsBefore = ({ sets, matchTieBreak }: ScoreEntry) => (matchTieBreak === undefined ? sets : inSet(sets, matchTieBreak, [0, 0]))
const isEven = (sets: Score[]) => setsWon(sets, 0) === setsWon(sets, 1)

/** What the step is called: a message key, or the set's number with its text. */
export function titleOf(score: ScoreEntry, setText: string) {
  if (score.inTieBreak) return 'tiebreak'
  return isMatchTieBreak(score) ? 'meTiebreak' : `${score.activeSet + 1}${setText}`
}

export const isMatchTieBreak = ({ activeSet, matchTieBreak }: ScoreEntry) => activeSet === matchTieBreak

/** A side's games in the shown set, or its points in the match tie-break. Whoever wins the set has won its tie-break. */
export function updateScorePlayer(score: ScoreEntry, value: number, place: Place): ScoreEntry {
  const { sets, tie_break, activeSet } = score
  const set = withPoints(sets[activeSet]!, value, place)
  const [first, second] = tie_break[activeSet]!
  const isTurned = (set[0] - set[1]) * (first - second) < 0
  return { ...score, sets: inSet(sets, activeSet, set), tie_break: isTurned ? inSet(tie_break, activeSet, [second, first]) : tie_break }
}

export const updateTieBreak = (score: ScoreEntry, value: number, place: Place): ScoreEntry =>
  ({ ...score, tie_break: inSet(score.tie_break, score.activeSet, withPoints(score.tie_break[score.activeSet]!, value, place)) })

/** A set won by one game may have had a tie-break. */
export const mayHaveTieBreak = (score: ScoreEntry) => !isMatchTieBreak(score) && differByOne(score.sets[score.activeSet]!)
export const hasTieBreak = ({ tie_break, activeSet }: ScoreEntry) => tie_break[activeSet]!.some(points => points > 0)

/** Out of the tie-break, else to the set before; undefined on the first. */
export function leftArrow(score: ScoreEntry): ScoreEntry | undefined {
  if (score.inTieBreak) return { ...score, inTieBreak: false }
  return score.activeSet ? { ...score, activeSet: score.activeSet - 1 } : undefined
}
export const nextSet = (score: ScoreEntry): ScoreEntry => ({ ...score, activeSet: Math.min(score.activeSet + 1, lastSet) })
export const isLastSet = ({ activeSet }: ScoreEntry) => activeSet === lastSet

/** Level after at least a set each: a match tie-break may decide, if there is a place for it. */
export function mayHaveMatchTieBreak(score: ScoreEntry) {
  return score.matchTieBreak === undefined && isEven(score.sets) && setsWon(score.sets, 0) > 0 && playedSets(score.sets).at(-1)! < lastSet
}

/** It stands after the last set played, whichever is shown. */
export function openMatchTieBreak(score: ScoreEntry): ScoreEntry {
  const place = playedSets(score.sets).at(-1)! + 1
  return { ...score, matchTieBreak: place, activeSet: place }
}

export function resetMatchTieBreak(score: ScoreEntry): ScoreEntry {
  return { ...score, sets: setsBefore(score), matchTieBreak: undefined, activeSet: Math.max(score.matchTieBreak! - 1, 0) }
}

/**
 * What is sent: without the tie-breaks of sets that were corrected to a clearer score, and without a match
 * tie-break after sets that no longer stand level.
 */
export function finalScore(score: ScoreEntry): Pick<ScoreEntry, 'sets' | 'tie_break'> {
  const before = setsBefore(score)
  const sets = isEven(before) ? score.sets : before
  return { sets, tie_break: score.tie_break.map((points, set) => (differByOne(before[set]!) ? points : [0, 0])) }
}

export const isBegun = ({ sets }: ScoreEntry) => sets[0]!.some(games => games > 0)

/** Somebody has won. */
export function isDecided(score: ScoreEntry) {
  const { sets } = finalScore(score)
  return isBegun(score) && !isEven(sets) && !(isMatchTieBreak(score) && isLevel(score.sets[score.activeSet]!))
}

/** One side has the two sets that most matches take. */
export function isLikelyOver(score: ScoreEntry) {
  const { sets } = finalScore(score)
  return isDecided(score) && Math.max(setsWon(sets, 0), setsWon(sets, 1)) > 1
}
