/*
 * Works out the table of a group from its games each time it is asked, storing nothing. Games with
 * a verified result and walkovers without a result are collected first, then each competitor's
 * matches, sets, games and score are summed from them. The score is either points by the league's
 * or group's rules or, in Elo leagues, a rating. Sorting comes last, and frozen competitors are
 * then put back at their stored positions.
 */
import { totalsFor, winnerOf } from './score'
import { gamesOf, type GameRow } from './tables/games'
import { leagues, type LeagueGroupRow, type LeagueRow } from './tables/leagues'
import { resultOf, type ResultRow } from './tables/results'

interface Balance {
  wins: number
  losses: number
}

/** A competitor's row in the table of a group. */
export interface TableRank {
  competitor: number
  score: number
  matches: number
  sets: Balance
  /** Games; `score` has the points. */
  points: Balance
}

/**
 * Gives 1 for anyone who isn't the first side, even a competitor who didn't play, so results must
 * be filtered by competitor first.
 */
const sideOf = (competitor: number) => ({ sides }: Pick<ResultRow, 'sides'>) => (sides[0] === competitor ? 0 : 1)
const otherThan = (competitor: number) => (result: Pick<ResultRow, 'sides'>) => (sideOf(competitor)(result) ? 0 : 1)

/** The group's own points, if the league allows them and the group has any; else the league's. */
function rulesOf(group: LeagueGroupRow, league: LeagueRow) {
  // One value of its own is enough to switch the group to its own rules. Its other values may then
  // be null, which counts as 0 and doesn't fall back to the league's.
  const hasOwnPoints = [group.points, group.points_loser, group.points_match].some(points => points !== null)
  return league.groups_custom_points && hasOwnPoints ? group : league
}

/** The points of a competitor for a played match. */
function pointsFor(competitor: number, result: ResultRow, group: LeagueGroupRow, league: LeagueRow) {
  const { points, points_loser, points_match } = rulesOf(group, league)
  const sets = { won: totalsFor([result], sideOf(competitor)).sets, lost: totalsFor([result], otherThan(competitor)).sets }
  const hasWon = winnerOf(result) === sideOf(competitor)(result)
  // With 3 `points`, 1 `points_set_winner`, 1 `points_loser` and 0 `points_match`, a 2:1 win gives
  // 3 - 1 * 1 = 2 and the loser gets 1 * 1 + 0 = 1.
  return hasWon ? (points ?? 0) - league.points_set_winner * sets.lost : (points_loser ?? 0) * sets.won + (points_match ?? 0)
}

/** Elo ratings within a league: all competitors start with 1500. */
function ratingsAfter(results: ResultRow[]) {
  const ratings = new Map<number, number>()
  const ratingOf = (competitor: number) => ratings.get(competitor) ?? 1500
  // Each change depends on the ratings before it, so the order of results matters.
  for (const result of results.toSorted((a, b) => (a.created_at < b.created_at ? -1 : 1))) {
    const side = winnerOf(result) ?? 0
    const [winner, loser] = [result.sides[side]!, result.sides[1 - side]!]
    // At most 32 points move, rounded to tenths. Between equals it is 16, giving 1516 and 1484; a
    // 1600 beating a 1400 gains only 7.7.
    const moved = Math.round(320 * (1 - 1 / (1 + 10 ** ((ratingOf(loser) - ratingOf(winner)) / 400)))) / 10
    ratings.set(winner, ratingOf(winner) + moved)
    ratings.set(loser, ratingOf(loser) - moved)
  }
  return (competitor: number) => Math.round(ratingOf(competitor) * 10) / 10
}

const difference = ({ wins, losses }: Balance) => wins - losses

const wonByWalkover = (competitor: number) => ({ sides, is_surrendered }: GameRow) => sides[is_surrendered === 1 ? 1 : 0] === competitor

/** The table of a group, best first. Competitors who froze their status keep their rank. */
export function standingsOf(group: LeagueGroupRow): TableRank[] {
  const league = leagues.need(group.league_id)
  const results: ResultRow[] = []
  const walkovers: GameRow[] = []
  for (const game of gamesOf(group.id)) {
    const result = resultOf(game.id)
    // A game whose result isn't verified yet counts neither as a match nor as a walkover.
    if (result?.verified_at) results.push(result)
    else if (!result && (game.is_surrendered === 1 || game.is_surrendered === 2)) walkovers.push(game)
  }
  const ratingOf = league.classification === 'elo' ? ratingsAfter(results) : undefined

  const ranks = group.competitors.map((competitor): TableRank => {
    const own = results.filter(({ sides }) => sides.includes(competitor))
    const ownWalkovers = walkovers.filter(({ sides }) => sides.includes(competitor))
    const [won, lost] = [totalsFor(own, sideOf(competitor)), totalsFor(own, otherThan(competitor))]
    const { points } = rulesOf(group, league)
    const walkoverPoints = ownWalkovers.filter(wonByWalkover(competitor)).length * (points ?? 0)
    const score = own.reduce((sum, result) => sum + pointsFor(competitor, result, group, league), walkoverPoints)
    // Walkovers add to the matches and points, but not to sets, games or Elo ratings.
    return {
      competitor,
      score: ratingOf?.(competitor) ?? score,
      matches: own.length + ownWalkovers.length,
      sets: { wins: won.sets, losses: lost.sets },
      points: { wins: won.points, losses: lost.points },
    }
  })

  const standings = ranks
    .filter(({ competitor }) => !(competitor in group.frozen))
    .sort((a, b) => b.score - a.score || difference(b.sets) - difference(a.sets) || difference(b.points) - difference(a.points))
  const frozen = ranks
    .filter(({ competitor }) => competitor in group.frozen)
    .map(rank => ({ rank, index: group.frozen[rank.competitor]!.index }))
  // Lowest index first, so later insertions don't shift earlier ones: X at 0 and Y at 2 turn A, B,
  // C into X, A, Y, B, C.
  for (const { rank, index } of frozen.sort((a, b) => a.index - b.index)) standings.splice(index, 0, rank)
  return standings
}
