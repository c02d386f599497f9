import { Table, type Row } from '../engine/table'

export interface ThreadRow extends Row {
  title: string
  members: number[]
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

export const threads = new Table<ThreadRow>()
export const messages = new Table<MessageRow>()
