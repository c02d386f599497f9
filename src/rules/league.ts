import { courtToCome } from './competition'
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
  /** The competitor's matches in the group. */
  matches: Game[]
}

/** Where a competitor stands: in the first group that has him. */
export function placeIn(league: Pick<League, 'groups'> | undefined, isWanted: (team: GroupCompetitor) => boolean): GroupRank | undefined {
  for (const group of league?.groups ?? []) {
    const index = group.players.findIndex(isWanted)
    const competitor = group.players[index]
    if (!competitor) continue
    const matches = (group.games ?? []).filter(({ players }) => players.some(({ id }) => id === competitor.id))
    return { group, competitor, position: index + 1, matches }
  }
}

type Points = Pick<LeagueGroup, 'points' | 'points_loser' | 'points_match'>

/** What the matches of a group bring: where groups have points of their own, one without any has the league's. */
export function pointsIn(league: Points & Pick<League, 'groups_custom_points'>, group: Points): Points {
  const hasOwn = [group.points, group.points_loser, group.points_match].some(points => points !== null)
  const { points, points_loser, points_match } = league.groups_custom_points && hasOwn ? group : league
  return { points, points_loser, points_match }
}

/** Neither played nor settled otherwise. */
export const isStillOpen = ({ result, is_surrendered }: Pick<Game, 'result' | 'is_surrendered'>) => !result && !is_surrendered

/** Sorts open matches first, those with a court before the others, and the next one first. */
export function openFirst(games: readonly Game[], today?: string) {
  function rank(game: Game) {
    if (game.result) return '3'
    if (game.is_surrendered) return '2'
    const court = courtToCome(game, today)
    return court ? `0${court.from}` : '1'
  }
  return games.toSorted((a, b) => rank(a).localeCompare(rank(b)))
}

/** The number of a group's open matches that are deleted when its competitors meet only so often. Matches with a booking stay. */
export function matchesBeyond(rounds: number, games: readonly Game[]) {
  const pairOf = ({ players }: Game) => players.map(({ id }) => id).sort((a, b) => a - b).join()
  return [...new Set(games.map(pairOf))].reduce((total, pair) => {
    const meetings = games.filter(game => pairOf(game) === pair)
    const deletable = meetings.filter(game => isStillOpen(game) && !game.reservation)
    return total + Math.min(deletable.length, Math.max(meetings.length - rounds, 0))
  }, 0)
}

/** Competitors who wait for a place in a group. */
export function waitingIn({ players = [], groups = [] }: Pick<League, 'players' | 'groups'>) {
  const placed = new Set(groups.flatMap(group => group.players.map(({ id }) => id)))
  return players.filter(({ id }) => !placed.has(id))
}

/** What of some matches is played, in numbers and in per cent. */
export function progressOf(games: readonly Pick<Game, 'played_at'>[] = []) {
  const played = games.filter(({ played_at }) => played_at).length
  return { played, total: games.length, share: games.length ? Math.round((played / games.length) * 100) : 0 }
}

/** The first places of a group move up after the cycle, the last ones down; a place may do both. */
export const movesUp = (position: number, moveUp: number | null) => position <= (moveUp ?? 0)
export const movesDown = (position: number, places: number, moveDown: number | null) => position > places - (moveDown ?? 0)

/** "+3" or "−2"; nothing is added to a zero. */
export const signed = (difference: number) => (difference > 0 ? `+${difference}` : String(difference).replace('-', '−'))

export const differenceOf = ({ wins, losses }: { wins: number; losses: number }) => wins - losses
