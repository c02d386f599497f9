import { winnerOf } from './score'
import { teams } from './tables/accounts'
import type { ResultRow } from './tables/results'

const toCents = (points: number) => Math.round(points * 100) / 100

const ratingIn = (clubId: number, teamId: number) => {
  const team = teams.need(teamId)
  return team.club_ratings[clubId] ?? team.rating
}

/** The rating points that the winner gets and the loser loses. Higher if the winner was rated lower. */
export function pointsFor(result: Pick<ResultRow, 'sides' | 'sets' | 'club_id'>) {
  const winner = winnerOf(result)
  if (winner === null) return 0
  const [won, lost] = [result.sides[winner]!, result.sides[1 - winner]!].map(id => ratingIn(result.club_id, id)) as [number, number]
  const expected = 1 / (1 + 10 ** ((lost - won) / 400))
  return toCents(32 * (1 - expected))
}

/** Adds the result's points to the winner's ratings and subtracts them from the loser's; -1 reverts this. */
export function movePoints(result: ResultRow, direction: 1 | -1) {
  const winner = winnerOf(result)
  for (const [side, id] of result.sides.entries()) {
    const team = teams.get(id)
    if (!team || winner === null) continue
    const points = direction * (side === winner ? result.points : -result.points)
    team.rating = toCents(team.rating + points)
    const clubRating = team.club_ratings[result.club_id]
    if (clubRating !== undefined) team.club_ratings[result.club_id] = toCents(clubRating + points)
  }
}
