/*
 * Builds the short ranking for the home page from teams of exactly one player. Ranks outside 1 to
 * 10 are dropped, including 0 or less, so fewer than ten entries can come back. A default picture
 * stands in for a missing one.
 */
import { routes } from '../engine'
import { defaultPicture } from './teams'
import { ageRangeOf, playersOf, rankOf, teamName } from '../people'
import { teams } from '../tables/accounts'

routes({
  /** The ten best players of the current club. */
  'GET v2/ranking/home': call => teams
    .where(team => team.players.length === 1)
    .map(team => ({ team, rank: rankOf(call, team, call.clubId) }))
    .filter(({ rank }) => rank > 0 && rank <= 10)
    .sort((a, b) => a.rank - b.rank)
    .map(({ team, rank }) => ({
      id: team.id,
      rank_club: rank,
      rating_club: team.club_ratings[call.clubId],
      display_name: teamName(team),
      image: playersOf(team)[0]?.image ?? defaultPicture,
      players: playersOf(team).map(user => ({ id: user.id, range: ageRangeOf(user) })),
    })),
})
