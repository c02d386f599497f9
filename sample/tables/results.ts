import type { Body } from '../engine/body'
import { Table, type Row } from '../engine/table'
import type { Score } from '../score'

export interface ResultRow extends Row {
  club_id: number
  sides: number[]
  /** Which sides have confirmed. */
  confirmed: [0 | 1, 0 | 1]
  /** Always five; [0, 0] was not played. A match tie-break stands as the set after the last. */
  sets: Score[]
  tie_break: Score[]
  /** Rating points that it moved. */
  points: number
  verified_at: string | null
  created_at: string
  /** When the sides were asked; the match may have been entered late. */
  confirmation_requested_at: string
  surface_id: number | null
  game_id: number | null
  league_id: number | null
  /** null: never scored live; 0: that is over. */
  live: null | 0 | 1
  live_data: Body | null
}

export interface CommentRow extends Row {
  result_id: number
  user_id: number
  message: string
  created_at: string
}

export const results = new Table<ResultRow>()
export const resultComments = new Table<CommentRow>()

export const resultOf = (gameId: number) => results.first(result => result.game_id === gameId)
