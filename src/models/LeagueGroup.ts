import type { Game } from './Game'
import { Roster } from './Roster'
import type { Team, WinsLosses } from './Team'

/** A competitor in a group. `score`: points; `freeze`: the date since which the competitor's status is frozen. */
export type GroupCompetitor = Team & { pivot: { score: number | null; freeze: string | null } }

/** A competitor's matches, sets and games in a group. `points` are games. */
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
  /** In the order of the table. */
  declare players: GroupCompetitor[]
  /** By team id. Missing for new competitors. */
  declare stats: Record<string, GroupFigures | undefined>
  declare games?: Game[]
  declare thread?: { id: number } | null

  constructor(fields: object = {}) {
    super(fields)
    // During a draw, the back end may return empty places.
    if (this.players) this.players = this.players.filter(team => team?.id)
  }
}
