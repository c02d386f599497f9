import type { Game } from '@/models/Game'
import type { League } from '@/models/League'
import type { Team } from '@/models/Team'

const includes = (team: Pick<Team, 'players'>, userId: number) => team.players.some(player => player.id === userId)

/** The user's matches in his group of a pyramid league, the open ones first; undefined when he is in none. */
export function ownMatches({ groups = [] }: League, userId: number): Game[] | undefined {
  const group = groups.find(({ players }) => players.some(team => includes(team, userId)))
  const games = group?.games?.filter(({ players }) => players.some(team => includes(team, userId)))
  return games?.sort((a, b) => Number(!isOpen(a)) - Number(!isOpen(b)))
}

/** A result may be entered: both sides are known, nobody has entered one, and nobody gave up. */
export const isOpen = ({ players, result, is_surrendered }: Game) => players.length === 2 && !result && !is_surrendered

/** The user's own sides in a league: of a doubles league his pairs, in its order. */
export const ownSides = ({ players = [] }: League, userId: number): Team[] => players.filter(team => includes(team, userId))
