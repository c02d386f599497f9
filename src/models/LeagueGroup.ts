import type { Game } from './Game'
import { Roster } from './Roster'
import type { Team, WinsLosses } from './Team'

/** A competitor in a group, with his points and since when he has frozen his status. */
export type GroupCompetitor = Team & { pivot: { score: number | null; freeze: string | null } }

/** What a competitor has played in a group; `points` are games. */
export interface GroupFigures {
  matches: { total: number }
  sets: WinsLosses
  points: WinsLosses
}

export class LeagueGroup extends Roster {
  static resource = 'league_group'
  declare name: string
  declare players_in_group: number
  declare move_up: number
  declare move_down: number
  declare points: number | null
  declare points_loser: number | null
  declare points_match: number | null
  /** In standing order. */
  declare players: GroupCompetitor[]
  /** By team; somebody who has just come has none yet. */
  declare stats: Record<string, GroupFigures | undefined>
  declare games?: Game[]
  declare thread?: { id: number } | null

  constructor(fields: object = {}) {
    super(fields)
    // During a draw places may come empty.
    if (this.players) this.players = this.players.filter(team => team?.id)
  }
}
