/*
 * Works out wins, losses and playing statistics from the results and offers them as the parameters
 * "wins" and "stats" of teams and users. matchesOf picks the results that count, and sideOf or
 * opponentOf then tells for each one whose numbers to add up. Nothing is stored, so a corrected
 * result shows in the next request.
 */
import { extend } from '../engine'
import { hasStranger } from '../matches'
import { figuresOf, winnerOf } from '../score'
import { results, type ResultRow } from '../world/results'
import { teamResource } from './teams'
import { userResource } from './users'

export const includesSide = (result: ResultRow, id: number) => result.sides.includes(id)
/**
 * Whoever isn't side 0 is taken for side 1, so this may be used only on results that include the
 * id. matchesOf sees to that.
 */
const sideOf = (id: number) => (result: ResultRow) => (result.sides[0] === id ? 0 : 1)
const opponentOf = (id: number) => (result: ResultRow) => (result.sides[0] === id ? 1 : 0)

/** The confirmed matches between or of these sides: only they count. */
const matchesOf = (...ids: number[]) =>
  results.where(result => result.verified_at !== null && ids.every(id => includesSide(result, id)) && !hasStranger(result))

/**
 * A result with a game_id belongs to a competition, and the rest are friendly: 5 results, 3 of
 * them with a game_id, give 2 friendly ones.
 */
function totalsOf(rows: ResultRow[]) {
  const competition = rows.filter(({ game_id }) => game_id !== null).length
  return { total: rows.length, competition, friendly: rows.length - competition }
}

/** How two sides stand against each other. */
export function mutualFigures(ids: number[]) {
  // Requires all ids in the same result, so matches against others don't count.
  const met = matchesOf(...ids)
  return { stats: Object.fromEntries(ids.map(id => [id, figuresOf(met, sideOf(id))])), totals: totalsOf(met) }
}

function winsAndLosses({ id }: { id: number }) {
  const rows = matchesOf(id)
  // Losses are the remainder, so both numbers add up to the matches counted.
  const wins = rows.filter(result => winnerOf(result) === sideOf(id)(result)).length
  return { winslosses: { wins, losses: rows.length - wins } }
}

/** What a side won, and how much it played for that. */
function statistics({ id }: { id: number }) {
  const rows = matchesOf(id)
  const stats = figuresOf(rows, sideOf(id))
  const lost = figuresOf(rows, opponentOf(id))
  // Adds both sides' numbers: 6 sets won and 3 lost make 9 played.
  const played = (key: 'sets' | 'points' | 'tie_breaks') => stats[key] + lost[key]
  return { stats: { stats, total: { ...totalsOf(rows), sets: played('sets'), points: played('points'), tie_breaks: played('tie_breaks') } } }
}

extend(teamResource, { params: { wins: winsAndLosses, stats: statistics } })
extend(userResource, { params: { wins: winsAndLosses, stats: statistics } })
