import { Table, type Row } from '../engine/table'

/** 1 and 2: the first or second side surrendered; 3: cancelled, no winner. */
export type SurrenderCode = null | 0 | 1 | 2 | 3

/** A match in a league's group or a tournament's round. */
export interface GameRow extends Row {
  group_id: number | null
  round_id: number | null
  /** Up to two team ids. In a tournament, the upper side is first. */
  sides: number[]
  is_surrendered: SurrenderCode
  /** The team that was put into the next round of a tournament. */
  advanced_team?: number | null
  created_at: string
}

export const games = new Table<GameRow>()

export const gamesOf = (groupId: number) => games.where(game => game.group_id === groupId)
export const gamesOfRound = (roundId: number) => games.where(game => game.round_id === roundId)
