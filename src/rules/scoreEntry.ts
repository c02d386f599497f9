import type { MatchResult, Score } from '@/models/MatchResult'
import { playedSets, setsWon, type SideIndex } from './result'

/** A score while the user enters it in the dialog. */
export interface ScoreEntry {
  /** Always five sets, as in a result. */
  sets: Score[]
  tie_break: Score[]
  /** The index of the set shown. */
  activeSet: number
  /** True: the user is entering the points of this set's tie-break. */
  inTieBreak?: boolean
  /** The index of the deciding set. It is only played if both sides have won the same number of sets before it. */
  decider?: number
  /** The deciding set is a match tie-break: its score is in points, not games. */
  matchTieBreak?: boolean
}

const five = (): Score[] => Array.from({ length: 5 }, (): Score => [0, 0])
const lastSet = 4

export const newScore = (): ScoreEntry => ({ sets: five(), tie_break: five(), activeSet: 0 })

/** A stored score to correct. A deciding set with ten or more is a match tie-break, unless an earlier set has ten or more, too. */
export function storedScore({ sets, tie_break: points = [] }: Pick<MatchResult, 'sets' | 'tie_break'>): ScoreEntry {
  const tie_break = five().map((none, set) => points[set] ?? none)
  const decider = deciderAt(sets, playedSets(sets).at(-1) ?? 0)
  const long = sets.findIndex(set => Math.max(...set) >= 10)
  return { sets, tie_break, activeSet: 0, decider, matchTieBreak: decider === long && !isPlayed(tie_break[long]!) }
}

/** The numbers from 0 to `highest`, to choose from. */
export const upTo = (highest: number) => Array.from({ length: highest + 1 }, (_, i) => i)

const isLevel = ([first, second]: Score) => first === second
const isPlayed = ([first, second]: Score) => first > 0 || second > 0
const differByOne = ([first, second]: Score) => Math.abs(first - second) === 1
const withPoints = ([first, second]: Score, value: number, side: SideIndex): Score => (side ? [first, value] : [value, second])
const inSet = (scores: Score[], set: number, score: Score) => scores.map((other, i) => (i === set ? score : other))

const isEven = (sets: Score[]) => setsWon(sets, 0) === setsWon(sets, 1)
/** Returns the index if this is the deciding set: both sides have won the same number of sets before it, and no set was played after it. */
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
/** Removes the deciding set if a corrected score has decided the match before it. */
function asPlayed(score: ScoreEntry) {
  const before = withoutDecider(score)
  return isEven(before.sets) ? score : before
}

/** The highest number of games to offer: 7, 9 or 11. More than `gameInSet` (default: six), and enough for the entered score. */
export function mostGames(score: ScoreEntry, gameInSet?: number | null) {
  const { sets } = score.matchTieBreak ? withoutDecider(score) : score
  const most = Math.max((Number(gameInSet) || 6) + 1, ...sets.flat())
  return [7, 9, 11].find(games => games >= most) ?? most
}

/** The title of the current step: a message key, or the number of the set with `setText`. */
export function titleOf(score: ScoreEntry, setText: string) {
  if (score.inTieBreak) return 'tiebreak'
  return isMatchTieBreak(score) ? 'meTiebreak' : `${score.activeSet + 1}${setText}`
}

export const isMatchTieBreak = ({ activeSet, decider, matchTieBreak }: ScoreEntry) => matchTieBreak === true && activeSet === decider

/**
 * Sets a side's games in the shown set, or its points in the match tie-break. Swaps the tie-break's points if the other
 * side now wins the set.
 */
export function updateScorePlayer(score: ScoreEntry, value: number, side: SideIndex): ScoreEntry {
  const { sets, tie_break, activeSet, decider = 0 } = score
  const set = withPoints(sets[activeSet]!, value, side)
  const [first, second] = tie_break[activeSet]!
  const hasOtherWinner = (set[0] - set[1]) * (first - second) < 0
  return {
    ...score,
    sets: inSet(sets, activeSet, set),
    tie_break: hasOtherWinner ? inSet(tie_break, activeSet, [second, first]) : tie_break,
    decider: activeSet < decider ? decider : deciderAt(sets, activeSet),
  }
}

export const updateTieBreak = (score: ScoreEntry, value: number, side: SideIndex): ScoreEntry =>
  ({ ...score, tie_break: inSet(score.tie_break, score.activeSet, withPoints(score.tie_break[score.activeSet]!, value, side)) })

/** Whether the shown set can have had a tie-break: it was won by one game. */
export const mayHaveTieBreak = (score: ScoreEntry) => !isMatchTieBreak(score) && differByOne(score.sets[score.activeSet]!)
export const hasTieBreak = ({ tie_break, activeSet }: ScoreEntry) => isPlayed(tie_break[activeSet]!)

/** Goes back from the tie-break to its set, or to the previous set; undefined on the first set. */
export function leftArrow(score: ScoreEntry): ScoreEntry | undefined {
  if (score.inTieBreak) return { ...score, inTieBreak: false }
  return score.activeSet ? { ...score, activeSet: score.activeSet - 1 } : undefined
}
export function nextSet(score: ScoreEntry): ScoreEntry {
  const activeSet = Math.min(score.activeSet + 1, lastSet)
  return { ...(activeSet === score.decider ? asPlayed(score) : score), activeSet }
}
export const isLastSet = ({ activeSet }: ScoreEntry) => activeSet === lastSet

/**
 * Whether the user can add a match tie-break: both sides have won the same number of sets, at least one each, and fewer
 * than five sets are used.
 */
export function mayHaveMatchTieBreak(score: ScoreEntry) {
  return !score.matchTieBreak && isEven(score.sets) && setsWon(score.sets, 0) > 0 && playedSets(score.sets).at(-1)! < lastSet
}

/** Adds a match tie-break after the last set played, even if another set is shown. */
export function openMatchTieBreak(score: ScoreEntry): ScoreEntry {
  const decider = playedSets(score.sets).at(-1)! + 1
  return { ...score, tie_break: inSet(score.tie_break, decider, [0, 0]), decider, matchTieBreak: true, activeSet: decider }
}

export const resetMatchTieBreak = (score: ScoreEntry): ScoreEntry => ({ ...withoutDecider(score), activeSet: score.activeSet - 1 })

/**
 * The score to send. Leaves out a deciding set that is no longer needed after a correction, and the tie-breaks of sets
 * not won by one game.
 */
export function finalScore(score: ScoreEntry): Pick<ScoreEntry, 'sets' | 'tie_break'> {
  const { sets, tie_break } = asPlayed(score)
  return { sets, tie_break: tie_break.map((points, set) => (differByOne(sets[set]!) ? points : [0, 0])) }
}

export const isBegun = ({ sets }: ScoreEntry) => isPlayed(sets[0]!)

/** Whether the match has a winner. */
export function isDecided(score: ScoreEntry) {
  const { sets } = finalScore(score)
  return isBegun(score) && !isEven(sets) && !(isMatchTieBreak(score) && isLevel(score.sets[score.activeSet]!))
}

/** Whether a side has won two sets, which is enough in most matches. */
export function isLikelyOver(score: ScoreEntry) {
  const { sets } = finalScore(score)
  return isDecided(score) && Math.max(setsWon(sets, 0), setsWon(sets, 1)) > 1
}
