import { Table, type Row } from '../engine/table'

export interface ThreadRow extends Row {
  title: string
  members: number[]
  /** Whose administrators read and write along. */
  club_id?: number | null
  /** When the last message came, or when it was opened. */
  updated_at: string
}

export interface MessageRow extends Row {
  thread_id: number
  user_id: number
  /** Text, or the proposed terms exactly as sent. */
  message: unknown
  multimedia_type: '' | 'image' | 'terms'
  multimedia: string
  created_at: string
}

/** The lower ids are the clubs' main threads. */
export const threads = new Table<ThreadRow>(101)
export const messages = new Table<MessageRow>()
