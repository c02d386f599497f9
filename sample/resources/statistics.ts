/*
 * Derives wins, losses, sets, points and tie-breaks from the results and attaches them to teams
 * and users as the params `wins` and `stats`. Most of it rests on a predicate that tells whether a
 * side id is one's own: `ratedResults` picks the matches with such a side, `sideIndexOf` finds its
 * position, and `totalsFor` adds up that position. Nothing is stored, so the figures follow the
 * results.
 */
import { extend } from '../engine'
import { hasNonMember } from '../matches'
import { totalsFor, winnerOf } from '../score'
import { teams } from '../tables/accounts'
import { results, type ResultRow } from '../tables/results'
import { teamResource } from './teams'
import { userResource } from './users'

export const hasSide = (result: ResultRow, id: number) => result.sides.includes(id)
/**
 * Matches a side when the user plays in that team, alone or in a pair. An id without a team
 * doesn't match.
 */
const isTeamOf = (userId: number) => (id: number) => teams.get(id)?.players.includes(userId) === true

/** Results that count in statistics: confirmed ones between members. */
const ratedResults = (test: (result: ResultRow) => boolean) =>
  results.where(result => result.verified_at !== null && test(result) && !hasNonMember(result))

/**
 * A result with a `game_id` belongs to a competition, the others are friendly. Ten rows of which
 * four have one give 10, 4 and 6.
 */
function totalsOf(rows: ResultRow[]) {
  const competition = rows.filter(({ game_id }) => game_id !== null).length
  return { total: rows.length, competition, friendly: rows.length - competition }
}

/**
 * Looks at the first side only, so callers must pass results in which one side is their own. For
 * sides 7 and 12 and own id 12 it gives 1.
 */
const sideIndexOf = (isOwn: (id: number) => boolean) => ({ sides }: ResultRow) => (isOwn(sides[0]!) ? 0 : 1)

/** Statistics of the matches between two sides. */
export function mutualFigures(ids: number[]) {
  // The order of the sides doesn't matter, since each id may be on either one.
  const matches = ratedResults(result => ids.every(id => hasSide(result, id)))
  return { stats: Object.fromEntries(ids.map(id => [id, totalsFor(matches, sideIndexOf(side => side === id))])), totals: totalsOf(matches) }
}

function winsAndLosses(isOwn: (id: number) => boolean) {
  const rows = ratedResults(({ sides }) => sides.some(isOwn))
  // Rows that the own side didn't win count as losses, so both numbers add up to the number of
  // rows.
  const wins = rows.filter(result => winnerOf(result) === sideIndexOf(isOwn)(result)).length
  return { winslosses: { wins, losses: rows.length - wins } }
}

/** Matches, sets, games and tie-breaks, won and in total. */
function statistics(isOwn: (id: number) => boolean) {
  const rows = ratedResults(({ sides }) => sides.some(isOwn))
  const stats = totalsFor(rows, sideIndexOf(isOwn))
  // The negated predicate picks the other index in each row, so these are the opponents' figures
  // from the same matches.
  const lost = totalsFor(rows, sideIndexOf(id => !isOwn(id)))
  // Won by both sides together is what was played: 2 own sets and 1 of the opponent make 3.
  const played = (key: 'sets' | 'points' | 'tie_breaks') => stats[key] + lost[key]
  return { stats: { stats, total: { ...totalsOf(rows), sets: played('sets'), points: played('points'), tie_breaks: played('tie_breaks') } } }
}

extend(teamResource, {
  params: { wins: ({ id }) => winsAndLosses(side => side === id), stats: ({ id }) => statistics(side => side === id) },
})
// A user's statistics include the matches of their pairs.
extend(userResource, { params: { wins: ({ id }) => winsAndLosses(isTeamOf(id)), stats: ({ id }) => statistics(isTeamOf(id)) } })
