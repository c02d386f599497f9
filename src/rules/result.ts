import type { Game } from '@/models/Game'
import type { MatchResult, Score } from '@/models/MatchResult'
import type { SignedInUser } from '@/models/User'

/** The first or the second side of a match. */
export type SideIndex = 0 | 1
type Scored = Pick<MatchResult, 'sets' | 'tie_break'>

export const opposite = (place: SideIndex): SideIndex => (place ? 0 : 1)
export const wins = ([first, second]: Score, place: SideIndex) => (place ? second > first : first > second)
const isLevel = ([first, second]: Score) => first === second
const isPlayed = ([first, second]: Score) => first > 0 || second > 0

export const setsWon = (sets: readonly Score[], place: SideIndex) => sets.filter(set => wins(set, place)).length

/** Places of the sets that count: a level one was not played. */
export const playedSets = (sets: readonly Score[]) => sets.flatMap((set, i) => (isLevel(set) ? [] : [i]))

/** What a set's tie-break ended with, however the set did. */
export function anyTieBreak({ tie_break }: Scored, set: number): Score | undefined {
  const points = tie_break?.[set]
  return points && isPlayed(points) ? points : undefined
}

/** The same for a set won by one game; any other had no tie-break. */
export function closeTieBreak(result: Scored, set: number): Score | undefined {
  const [first, second] = result.sets[set] ?? [0, 0]
  return Math.abs(first - second) === 1 ? anyTieBreak(result, set) : undefined
}

/** The back end names the second side by 1; anything else means the first, or nobody where the sets stand level. */
export function winnerOf({ winner, sets }: Pick<MatchResult, 'winner' | 'sets'>): SideIndex | undefined {
  if (winner) return 1
  return setsWon(sets, 0) === setsWon(sets, 1) ? undefined : 0
}

export const winningSide = (result: Pick<MatchResult, 'winner' | 'sets' | 'players'>) => result.players.find((_, place) => place === winnerOf(result))

const tags: Record<string, string> = {
  'App\\Models\\TournamentRound': 'Turnir',
  'App\\Models\\League\\Group': 'Liga',
  'App\\Notifications\\NewReservation': 'Rezervacija',
}

/** The message key of what kind of match it was; "" for an unknown kind. */
export const typeTag = (game: Pick<Game, 'type_type'> | undefined) => tags[game?.type_type ?? ''] ?? ''

export const isNotVerified = ({ non_member, verified_at }: Pick<MatchResult, 'non_member' | 'verified_at'>) => non_member || !verified_at

type Viewer = Pick<SignedInUser, 'id' | 'admin' | 'team'>

/** What the viewer may do about a result, as every card offers it. */
export function rightsOver(result: MatchResult, user: Viewer | undefined) {
  const [first, second] = result.teams
  const [firstSide, secondSide] = result.players
  if (!user || !first || !second || !firstSide || !secondSide) return { confirm: false, dispute: false, delete: false }

  const isDoubles = first.players.length === 2
  const plays = (place: SideIndex) => result.teams[place]!.players.slice(0, isDoubles ? 2 : 1).some(player => player.id === user.id)
  const isSide = (place: SideIndex) => (isDoubles ? plays(place) : user.team?.id === result.players[place]!.id)
  const isAdministrator = user.admin.includes(result.club_id)
  const isOpen = !result.non_member && !result.verified && !(firstSide.pivot.verified && secondSide.pivot.verified)
  const isAsked = (firstSide.pivot.verified === 0 && isSide(0)) || (secondSide.pivot.verified === 0 && isSide(1))

  return {
    confirm: !result.verified && winnerOf(result) !== undefined && (isAdministrator || (!result.non_member && isAsked)),
    dispute: isOpen && (plays(0) || plays(1)),
    delete: isOpen && isAdministrator,
  }
}
