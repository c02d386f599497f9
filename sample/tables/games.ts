import { Table, type Row } from '../engine/table'

/** 1 and 2: the first or the second side gave up; 3: cancelled, nobody wins. */
export type SurrenderCode = null | 0 | 1 | 2 | 3

/** One match of a competition: of a league's group or of a tournament's round. */
export interface GameRow extends Row {
  group_id: number | null
  round_id: number | null
  /** Teams, the first or upper one first; at most two. */
  sides: number[]
  is_surrendered: SurrenderCode
  /** Whom a tournament has taken on to the next round. */
  advanced_team?: number | null
  created_at: string
}

export const games = new Table<GameRow>()

export const gamesOf = (groupId: number) => games.where(game => game.group_id === groupId)
export const gamesOfRound = (roundId: number) => games.where(game => game.round_id === roundId)
