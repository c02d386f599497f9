/*
 * Ranks teams by the sum of their tournament scores within a period. `scoresIn` reads the filters,
 * selects the scores and groups them by team, and the rows, the total and the included scores all
 * draw on that one map. Whatever changes its selection therefore changes the list, the order and
 * the details together.
 */
import { day, onDay, dayOf } from '../clock'
import { anyOf, resource, show, signedInUsers, type Call } from '../engine'
import { portalClubId } from '../rights'
import { teams, type TeamRow } from '../tables/accounts'
import { tournaments, tournamentScores, type TournamentScoreRow } from '../tables/tournaments'
import { teamResource } from './teams'
import { tournamentResource } from './tournaments'

/** Tournament scores by team, in a range of days without the last day. */
function scoresIn(call: Call): Map<number, TournamentScoreRow[]> {
  // Sorting and showing ask for this map once per team, so it is built once and kept for the call.
  return call.cached('tournament scores', () => {
    const { final_between, team, club } = call.filters
    // Days are compared as text, and `9999` sorts after them. Without a range, a team filter means
    // the past 365 days, with `day(1)` as the excluded end so that today still counts. With
    // neither filter, all scores count.
    const [from = '', to = '9999'] = final_between ? final_between.split(',') : team ? [dayOf(onDay(-365)), day(1)] : []
    // The portal's own club stands for no restriction. `3,8` allows the scores of both clubs.
    const clubIds = club && Number(club) !== portalClubId ? club.split(',').map(Number) : undefined
    const counted = tournamentScores.where(({ ended, club_id }) => ended >= from && ended < to && (!clubIds || clubIds.includes(club_id)))
    const byTeam = new Map<number, TournamentScoreRow[]>()
    // Sorted before grouping, so each team's list runs from the oldest to the latest.
    for (const score of counted.sort((a, b) => a.ended.localeCompare(b.ended))) {
      byTeam.set(score.team_id, [...byTeam.get(score.team_id) ?? [], score])
    }
    return byTeam
  })
}

/**
 * A missing score counts as 0: 250, null and 125 give 375.
 */
const totalOf = (team: TeamRow, call: Call) =>
  (scoresIn(call).get(team.id) ?? []).reduce((sum, { final_score }) => sum + (final_score ?? 0), 0)

resource<TeamRow>({
  paths: ['tournament_ranking'],
  table: teams,
  readers: signedInUsers,
  plainArray: true,
  show(team, call) {
    // Goes through the team resource so that names and pictures match those shown elsewhere, then
    // keeps four of its fields.
    const { id, display_name, image, players } = show(teamResource, team, call.forInclude('team')) as Record<string, unknown>
    return { id, display_name, image, players, tournament_total_score: totalOf(team, call) }
  },
  include: {
    tournament_scores: (team, call) => (scoresIn(call).get(team.id) ?? []).map(({ id, final_status, final_score, tournament_id }) => {
      const tournament = tournaments.get(tournament_id)
      // The tournament is added only on request, and is null if its row is gone while the score
      // remains.
      return { id, final_status, final_score, ...(call.includes.has('tournament') && { tournament: tournament ? show(tournamentResource, tournament, call.forInclude('tournament')) : null }) }
    }),
  },
  // Teams without a score in the period don't appear, not even with a total of 0.
  rows: call => teams.where(({ id }) => scoresIn(call).has(id)),
  filter: {
    // Lets all teams pass, because `scoresIn` has already applied the club to the scores.
    club: () => () => true,
    number_of_players: anyOf(({ players }) => players.length),
    team: anyOf(({ id }) => id),
  },
  sort: { total: totalOf },
  order: '-total,display_name',
})
