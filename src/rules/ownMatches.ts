import type { Game } from '@/models/Game'
import type { League } from '@/models/League'
import type { Team } from '@/models/Team'

const includes = (team: Pick<Team, 'players'>, userId: number) => team.players.some(player => player.id === userId)

/** The user's matches in their group of a pyramid league, open matches first; undefined: the user is in no group. */
export function ownMatches({ groups = [] }: League, userId: number): Game[] | undefined {
  const group = groups.find(({ players }) => players.some(team => includes(team, userId)))
  const games = group?.games?.filter(({ players }) => players.some(team => includes(team, userId)))
  return games?.sort((a, b) => Number(!canEnterResult(a)) - Number(!canEnterResult(b)))
}

/** Whether a result can be entered: both sides are known, there is no result yet, and the match wasn't given up or cancelled. */
export const canEnterResult = ({ players, result, is_surrendered }: Game) => players.length === 2 && !result && !is_surrendered

/** The user's teams in a league. In a doubles league, a user can play in several pairs. */
export const ownSides = ({ players = [] }: League, userId: number): Team[] => players.filter(team => includes(team, userId))
