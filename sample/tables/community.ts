/*
 * Declares the row types for news, classified ads and comments on ads, and creates one Table for
 * each. Rows refer to others by plain numbers, so the compiler can't catch a mixed-up id.
 */
import { Table, type Row } from '../engine/table'

export interface NewsRow extends Row {
  club_id: number
  title: string
  content: string
  image: string | null
  author_id: number
  created_at: string
}

export interface AdRow extends Row {
  club_id: number
  title: string
  description: string
  price: number | null
  category: 'all' | 'racket' | 'bags' | 'other'
  image: string | null
  user_id: number
  created_at: string
}

export interface AdCommentRow extends Row {
  classified_id: number
  user_id: number
  message: string
  created_at: string
}

export const news = new Table<NewsRow>()
export const ads = new Table<AdRow>()
export const adComments = new Table<AdCommentRow>()
