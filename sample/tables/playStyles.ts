import { Table, type Row } from '../engine/table'

/** A member's rating of another player's style. */
export interface PlayStyleRow extends Row {
  player_id: number
  owner_id: number
  data: { play: { type: number; speed: number }; strokes: number[] }
  created_at: string
}

export const playStyles = new Table<PlayStyleRow>()
