import { BaseModel } from './BaseModel'
import type { Game, SeededTeam } from './Game'
import type { LiveMatchState } from '@/rules/liveMatch'
import type { Surface } from './Surface'
import type { MatchStats } from './Team'

/** What the two sides have, the first side's first. */
export type Score = [number, number]

/** A side with its part in the result: 1 once it has confirmed. */
export type ResultSide = SeededTeam & { pivot: { verified: 0 | 1 } }

/** How two sides stand against each other. */
export interface MutualFigures {
  /** What each side has won, by its id. */
  stats: Record<string, MatchStats['stats']>
  totals: { total: number; competition: number; friendly: number }
}

/** The score of one match, entered by a player and confirmed by the other side. */
export class MatchResult extends BaseModel {
  static resource = 'result'
  declare id: number
  declare players: ResultSide[]
  /** The same sides. */
  declare teams: ResultSide[]
  /** Always five; [0, 0] was not played, and a match tie-break stands as the set after the last. */
  declare sets: Score[]
  /** Parallel to the sets; [0, 0] without one. */
  declare tie_break?: Score[]
  declare winner: 0 | 1 | null
  /** Rating points that it moved. */
  declare points: number
  declare verified: 1 | null
  declare verified_at: string | null
  /** A side is no member of the club: such a result stays unconfirmed. */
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
  /** null: never scored live; 1: it is being; 0: that is over. */
  declare live: 0 | 1 | null
  declare live_data: LiveMatchState | null
  declare result: unknown
}
