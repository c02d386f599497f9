import type { MatchResult, Score } from '@/models/MatchResult'
import { playedSets, setsWon, type SideIndex } from './result'

/** A score on its way into the entry dialog. */
export interface ScoreEntry {
  /** Always five, as in a result. */
  sets: Score[]
  tie_break: Score[]
  /** The set shown. */
  activeSet: number
  /** The points of its tie-break are being entered. */
  inTieBreak?: boolean
  /** The place of the last set, if it was played because those before it stood level. */
  decider?: number
  /** That is a match tie-break: it has points in place of games. */
  matchTieBreak?: boolean
}

const five = (): Score[] => Array.from({ length: 5 }, (): Score => [0, 0])
const lastSet = 4

export const newScore = (): ScoreEntry => ({ sets: five(), tie_break: five(), activeSet: 0 })

/** A stored score to correct. Ten and more are points of a match tie-break, unless the sets before took as many games. */
export function storedScore({ sets, tie_break: points = [] }: Pick<MatchResult, 'sets' | 'tie_break'>): ScoreEntry {
  const tie_break = five().map((none, set) => points[set] ?? none)
  const decider = deciderAt(sets, playedSets(sets).at(-1) ?? 0)
  const long = sets.findIndex(set => Math.max(...set) >= 10)
  return { sets, tie_break, activeSet: 0, decider, matchTieBreak: decider === long && !isPlayed(tie_break[long]!) }
}

/** 0 to so many: what a tap may choose from. */
export const upTo = (highest: number) => Array.from({ length: highest + 1 }, (_, i) => i)

const isLevel = ([first, second]: Score) => first === second
const isPlayed = ([first, second]: Score) => first > 0 || second > 0
const differByOne = ([first, second]: Score) => Math.abs(first - second) === 1
const withPoints = ([first, second]: Score, value: number, place: SideIndex): Score => (place ? [first, value] : [value, second])
const inSet = (scores: Score[], set: number, score: Score) => scores.map((other, i) => (i === set ? score : other))

const isEven = (sets: Score[]) => setsWon(sets, 0) === setsWon(sets, 1)
/** The index itself if the sets before it are even, and none was played after it. */
function deciderAt(sets: Score[], index: number) {
  const before = sets.slice(0, index)
  return isEven(before) && setsWon(before, 0) > 0 && sets.slice(index + 1).every(isLevel) ? index : undefined
}

const withoutDecider = (score: ScoreEntry): ScoreEntry => (score.decider === undefined ? score : {
  ...score,
  sets: inSet(score.sets, score.decider, [0, 0]),
  tie_break: inSet(score.tie_break, score.decider, [0, 0]),
  decider: undefined,
  matchTieBreak: false,
})
/** Where the sets before it no longer stand level, there was no decider. */
function asPlayed(score: ScoreEntry) {
  const before = withoutDecider(score)
  return isEven(before.sets) ? score : before
}

/** The most games that a set may take: one more than it is played to, which is six unless a competition says otherwise. */
export function mostGames(score: ScoreEntry, gameInSet?: number | null) {
  const { sets } = score.matchTieBreak ? withoutDecider(score) : score
  const most = Math.max((Number(gameInSet) || 6) + 1, ...sets.flat())
  return [7, 9, 11].find(games => games >= most) ?? most
}

/** What the step is called: a message key, or the set's number with its text. */
export function titleOf(score: ScoreEntry, setText: string) {
  if (score.inTieBreak) return 'tiebreak'
  return isMatchTieBreak(score) ? 'meTiebreak' : `${score.activeSet + 1}${setText}`
}

export const isMatchTieBreak = ({ activeSet, decider, matchTieBreak }: ScoreEntry) => matchTieBreak === true && activeSet === decider

/** A side's games in the shown set, or its points in the match tie-break. Whoever wins the set has won its tie-break. */
export function updateScorePlayer(score: ScoreEntry, value: number, place: SideIndex): ScoreEntry {
  const { sets, tie_break, activeSet, decider = 0 } = score
  const set = withPoints(sets[activeSet]!, value, place)
  const [first, second] = tie_break[activeSet]!
  const isTurned = (set[0] - set[1]) * (first - second) < 0
  return {
    ...score,
    sets: inSet(sets, activeSet, set),
    tie_break: isTurned ? inSet(tie_break, activeSet, [second, first]) : tie_break,
    decider: activeSet < decider ? decider : deciderAt(sets, activeSet),
  }
}

export const updateTieBreak = (score: ScoreEntry, value: number, place: SideIndex): ScoreEntry =>
  ({ ...score, tie_break: inSet(score.tie_break, score.activeSet, withPoints(score.tie_break[score.activeSet]!, value, place)) })

/** A set won by one game may have had a tie-break. */
export const mayHaveTieBreak = (score: ScoreEntry) => !isMatchTieBreak(score) && differByOne(score.sets[score.activeSet]!)
export const hasTieBreak = ({ tie_break, activeSet }: ScoreEntry) => isPlayed(tie_break[activeSet]!)

/** Out of the tie-break, else to the set before; undefined on the first. */
export function leftArrow(score: ScoreEntry): ScoreEntry | undefined {
  if (score.inTieBreak) return { ...score, inTieBreak: false }
  return score.activeSet ? { ...score, activeSet: score.activeSet - 1 } : undefined
}
export function nextSet(score: ScoreEntry): ScoreEntry {
  const activeSet = Math.min(score.activeSet + 1, lastSet)
  return { ...(activeSet === score.decider ? asPlayed(score) : score), activeSet }
}
export const isLastSet = ({ activeSet }: ScoreEntry) => activeSet === lastSet

/** Level after at least a set each: a match tie-break may decide, if there is a place for it. */
export function mayHaveMatchTieBreak(score: ScoreEntry) {
  return !score.matchTieBreak && isEven(score.sets) && setsWon(score.sets, 0) > 0 && playedSets(score.sets).at(-1)! < lastSet
}

/** It stands after the last set played, whichever is shown. */
export function openMatchTieBreak(score: ScoreEntry): ScoreEntry {
  const place = playedSets(score.sets).at(-1)! + 1
  return { ...score, tie_break: inSet(score.tie_break, place, [0, 0]), decider: place, matchTieBreak: true, activeSet: place }
}

export const resetMatchTieBreak = (score: ScoreEntry): ScoreEntry => ({ ...withoutDecider(score), activeSet: score.activeSet - 1 })

/** What is sent: the sets as they were played, without the tie-breaks of those that were corrected to a clearer score. */
export function finalScore(score: ScoreEntry): Pick<ScoreEntry, 'sets' | 'tie_break'> {
  const { sets, tie_break } = asPlayed(score)
  return { sets, tie_break: tie_break.map((points, set) => (differByOne(sets[set]!) ? points : [0, 0])) }
}

export const isBegun = ({ sets }: ScoreEntry) => isPlayed(sets[0]!)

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
