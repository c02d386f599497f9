import { BaseModel } from './BaseModel'
import type { Person } from './User'

/** An article in the club's news. */
export class NewsArticle extends BaseModel {
  static resource = 'news'
  declare id: number
  declare title: string
  /** Formatted text. */
  declare content: string
  declare image: string | null
  /** A new picture that replaces `image`, as a data URL. */
  declare new_image?: string | null
  declare author: Person
  declare created_at: string
  /** True on creation: notifies all members. */
  declare notif: boolean
}
