import { settings } from '@/app/settings'
import type { Game } from '@/models/Game'
import type { MatchResult, Score } from '@/models/MatchResult'
import type { SignedInUser } from '@/models/User'

/** The first or the second side of a match. */
export type SideIndex = 0 | 1
type Scored = Pick<MatchResult, 'sets' | 'tie_break'>

export const opposite = (side: SideIndex): SideIndex => (side ? 0 : 1)
export const wins = ([first, second]: Score, side: SideIndex) => (side ? second > first : first > second)
const isLevel = ([first, second]: Score) => first === second
const isPlayed = ([first, second]: Score) => first > 0 || second > 0

export const setsWon = (sets: readonly Score[], side: SideIndex) => sets.filter(set => wins(set, side)).length

/** The indexes of the sets that count. A set with equal scores was not played. */
export const playedSets = (sets: readonly Score[]) => sets.flatMap((set, i) => (isLevel(set) ? [] : [i]))

/** The points of a set's tie-break, for any score of the set; undefined: no tie-break. */
export function anyTieBreak({ tie_break }: Scored, set: number): Score | undefined {
  const points = tie_break?.[set]
  return points && isPlayed(points) ? points : undefined
}

/** The points of a set's tie-break if the set was won by one game. Other sets can't have had a tie-break. */
export function closeTieBreak(result: Scored, set: number): Score | undefined {
  const [first, second] = result.sets[set] ?? [0, 0]
  return Math.abs(first - second) === 1 ? anyTieBreak(result, set) : undefined
}

/**
 * The side that won; undefined: none. `winner` 1 means the second side. Any other value means the first side, unless
 * both sides have won the same number of sets.
 */
export function winnerOf({ winner, sets }: Pick<MatchResult, 'winner' | 'sets'>): SideIndex | undefined {
  if (winner) return 1
  return setsWon(sets, 0) === setsWon(sets, 1) ? undefined : 0
}

export const winningSide = (result: Pick<MatchResult, 'winner' | 'sets' | 'players'>) => result.players.find((_, index) => index === winnerOf(result))

const tags: Record<string, string> = {
  'App\\Models\\TournamentRound': 'Turnir',
  'App\\Models\\League\\Group': 'Liga',
  'App\\Notifications\\NewReservation': 'Rezervacija',
}

/** The message key for the type of a match; "": unknown. */
export const typeTag = (game: Pick<Game, 'type_type'> | undefined) => tags[game?.type_type ?? ''] ?? ''

export const isNotVerified = ({ non_member, verified_at }: Pick<MatchResult, 'non_member' | 'verified_at'>) => non_member || !verified_at

type Viewer = Pick<SignedInUser, 'id' | 'admin' | 'team'>

/** The actions for a result that the viewer has the right to. */
export function rightsOver(result: MatchResult, user: Viewer | undefined) {
  const [first, second] = result.teams
  const [firstSide, secondSide] = result.players
  if (!user || !first || !second || !firstSide || !secondSide) return { confirm: false, dispute: false, delete: false }

  const isDoubles = first.players.length === 2
  const plays = (side: SideIndex) => result.teams[side]!.players.slice(0, isDoubles ? 2 : 1).some(player => player.id === user.id)
  const isSide = (side: SideIndex) => (isDoubles ? plays(side) : user.team?.id === result.players[side]!.id)
  const isAdminOrOperator = user.admin.includes(result.club_id) || settings.operatorIds.includes(user.id)
  const isOpen = !result.non_member && !result.verified && !(firstSide.pivot.verified && secondSide.pivot.verified)
  const mustConfirm = (firstSide.pivot.verified === 0 && isSide(0)) || (secondSide.pivot.verified === 0 && isSide(1))

  return {
    confirm: !result.verified && winnerOf(result) !== undefined && (isAdminOrOperator || (!result.non_member && mustConfirm)),
    dispute: isOpen && (plays(0) || plays(1)),
    delete: isOpen && isAdminOrOperator,
  }
}
