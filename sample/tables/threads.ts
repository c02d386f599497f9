import { Table, type Row } from '../engine/table'

export interface ThreadRow extends Row {
  title: string
  members: number[]
  /** Administrators of this club can read and write too. */
  club_id?: number | null
  /** The time of the last message, or of the start if there is none. */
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

/** Ids up to 100 are reserved for the clubs' main conversations. */
export const threads = new Table<ThreadRow>(101)
export const messages = new Table<MessageRow>()
