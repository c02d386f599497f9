import { upcomingBooking } from './competition'
import type { Game } from '@/models/Game'
import type { League } from '@/models/League'
import type { GroupCompetitor, LeagueGroup } from '@/models/LeagueGroup'
import type { Team } from '@/models/Team'

export const playsFor = (team: Pick<Team, 'players'>, userId: number | undefined) => team.players.some(({ id }) => id === userId)

export interface GroupRank {
  group: LeagueGroup
  competitor: GroupCompetitor
  /** From 1. */
  position: number
  /** All matches of the competitor in the group. */
  matches: Game[]
}

/** The group and position of the first competitor that matches; undefined: none is in a group. */
export function findGroupRank(league: Pick<League, 'groups'> | undefined, matches: (team: GroupCompetitor) => boolean): GroupRank | undefined {
  for (const group of league?.groups ?? []) {
    const index = group.players.findIndex(matches)
    const competitor = group.players[index]
    if (!competitor) continue
    const games = (group.games ?? []).filter(({ players }) => players.some(({ id }) => id === competitor.id))
    return { group, competitor, position: index + 1, matches: games }
  }
}

type Points = Pick<LeagueGroup, 'points' | 'points_loser' | 'points_match'>

/** The points for matches of a group. If the league allows it, a group has its own points; groups without any use the league's. */
export function pointsIn(league: Points & Pick<League, 'groups_custom_points'>, group: Points): Points {
  const hasOwn = [group.points, group.points_loser, group.points_match].some(points => points !== null)
  const { points, points_loser, points_match } = league.groups_custom_points && hasOwn ? group : league
  return { points, points_loser, points_match }
}

/** Whether a match is still to be played: without a result, not given up and not cancelled. */
export const isStillOpen = ({ result, is_surrendered }: Pick<Game, 'result' | 'is_surrendered'>) => !result && !is_surrendered

/** Sorts open matches first, those with a court before the others, and the next one first. */
export function openFirst(games: readonly Game[], today?: string) {
  function rank(game: Game) {
    if (game.result) return '3'
    if (game.is_surrendered) return '2'
    const court = upcomingBooking(game, today)
    return court ? `0${court.from}` : '1'
  }
  return [...games].sort((a, b) => rank(a).localeCompare(rank(b)))
}

/** The number of open matches to delete if two competitors only play each other `rounds` times. Matches with a court booking stay. */
export function countSurplusMatches(rounds: number, games: readonly Game[]) {
  const pairOf = ({ players }: Game) => players.map(({ id }) => id).sort((a, b) => a - b).join()
  return [...new Set(games.map(pairOf))].reduce((total, pair) => {
    const meetings = games.filter(game => pairOf(game) === pair)
    const deletable = meetings.filter(game => isStillOpen(game) && !game.reservation)
    return total + Math.min(deletable.length, Math.max(meetings.length - rounds, 0))
  }, 0)
}

export function competitorsWithoutGroup({ players = [], groups = [] }: Pick<League, 'players' | 'groups'>) {
  const placed = new Set(groups.flatMap(group => group.players.map(({ id }) => id)))
  return players.filter(({ id }) => !placed.has(id))
}

/** The number of played matches, and their share in per cent. */
export function progressOf(games: readonly Pick<Game, 'played_at'>[] = []) {
  const played = games.filter(({ played_at }) => played_at).length
  return { played, total: games.length, share: games.length ? Math.round((played / games.length) * 100) : 0 }
}

/** After a cycle, the first places of a group move up and the last ones move down. In a small group, both can apply to a place. */
export const movesUp = (position: number, moveUp: number | null) => position <= (moveUp ?? 0)
export const movesDown = (position: number, places: number, moveDown: number | null) => position > places - (moveDown ?? 0)

/** "+3", "−2" or "0". */
export const signed = (difference: number) => (difference > 0 ? `+${difference}` : String(difference).replace('-', '−'))

export const differenceOf = ({ wins, losses }: { wins: number; losses: number }) => wins - losses
