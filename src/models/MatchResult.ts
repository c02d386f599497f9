import { BaseModel } from './BaseModel'
import type { Game, SeededTeam } from './Game'
import type { LiveMatchState } from '@/rules/liveMatch'
import type { Surface } from './Surface'
import type { MatchStats } from './Team'

/** The score of the first and the second side. */
export type Score = [number, number]

/** A side of a result. `verified` is 1 once the side has confirmed the result. */
export type ResultSide = SeededTeam & { pivot: { verified: 0 | 1 } }

/** Statistics of the earlier matches between two sides. */
export interface MutualFigures {
  /** The wins of each side, by its id. */
  stats: Record<string, MatchStats['stats']>
  totals: { total: number; competition: number; friendly: number }
}

/** The score of one match, entered by a player and confirmed by the other side. */
export class MatchResult extends BaseModel {
  static resource = 'result'
  declare id: number
  declare players: ResultSide[]
  /** The same sides as in `players`. */
  declare teams: ResultSide[]
  /** Always five. [0, 0]: not played. A match tie-break is stored as the set after the last one. */
  declare sets: Score[]
  /** The tie-break of each set; [0, 0]: none. */
  declare tie_break?: Score[]
  declare winner: 0 | 1 | null
  /** Rating points that the winner gained and the loser lost. */
  declare points: number
  declare verified: 1 | null
  declare verified_at: string | null
  /** True: a side isn't a member of the club. Such a result always counts as unconfirmed. */
  declare non_member: boolean
  declare comment_count: number
  declare created_at: string
  declare date: string
  declare played_at: string | null
  declare club_id: number
  declare surface: Surface | null
  declare game_id: number | null
  declare game?: Game
  declare league_id: number | null
  /** null: never scored live; 1: live scoring is running; 0: live scoring has ended. */
  declare live: 0 | 1 | null
  declare live_data: LiveMatchState | null
  declare result: unknown
}
