import type { ResultRow } from './tables/results'

/** Games or points of the first and the second side. */
export type Score = [number, number]

export const fiveSets = (sets: Score[]): Score[] => Array.from({ length: 5 }, (_, i) => sets[i] ?? [0, 0])

const opposite = (side: 0 | 1) => (side ? 0 : 1)
const wonBy = (side: 0 | 1) => (score: Score) => score[side] > score[opposite(side)]

/** The side with more sets; null if they are equal. */
export function winnerOf({ sets }: Pick<ResultRow, 'sets'>): 0 | 1 | null {
  const lead = sets.filter(wonBy(0)).length - sets.filter(wonBy(1)).length
  return lead === 0 ? null : lead > 0 ? 0 : 1
}

/** The index of a match tie-break in the sets. It follows an equal number of sets, and its points aren't games. */
function matchTieBreakIn({ sets }: ResultRow) {
  const long = sets.findIndex(set => Math.max(...set) >= 10)
  return long > 0 && winnerOf({ sets: sets.slice(0, long) }) === null ? long : undefined
}

export interface Figures {
  wins: number
  /** Matches won after a won first set. */
  first_set_wins: number
  sets: number
  /** Games. */
  points: number
  tie_breaks: number
}

/** Totals of what a side won in these matches. */
export function totalsFor(results: ResultRow[], sideIn: (result: ResultRow) => 0 | 1): Figures {
  const figures: Figures = { wins: 0, first_set_wins: 0, sets: 0, points: 0, tie_breaks: 0 }
  for (const result of results) {
    const side = sideIn(result)
    const won = winnerOf(result) === side
    const matchTieBreak = matchTieBreakIn(result)
    figures.wins += Number(won)
    figures.first_set_wins += Number(won && wonBy(side)(result.sets[0]!))
    figures.sets += result.sets.filter(wonBy(side)).length
    figures.points += result.sets.reduce((sum, set, i) => sum + (i === matchTieBreak ? 0 : set[side]), 0)
    figures.tie_breaks += [...result.tie_break, ...result.sets.filter((_, i) => i === matchTieBreak)].filter(wonBy(side)).length
  }
  return figures
}
