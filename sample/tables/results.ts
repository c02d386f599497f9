import type { Body } from '../engine/body'
import { Table, type Row } from '../engine/table'
import type { Score } from '../score'

export interface ResultRow extends Row {
  club_id: number
  sides: number[]
  /** Whether each side has confirmed; 1: yes. */
  confirmed: [0 | 1, 0 | 1]
  /** Always five; [0, 0]: not played. A match tie-break is stored as a further set. */
  sets: Score[]
  tie_break: Score[]
  /** Rating points that the winner got and the loser lost. */
  points: number
  verified_at: string | null
  created_at: string
  /** Differs from `created_at`, the time of the match, if the result was entered later. */
  confirmation_requested_at: string
  surface_id: number | null
  game_id: number | null
  league_id: number | null
  /** 1: being scored live; 0: live scoring has ended; null: never scored live. */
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
