import { BaseModel } from './BaseModel'
import type { Person } from './User'

/** A piece of club news. */
export class NewsArticle extends BaseModel {
  static resource = 'news'
  declare id: number
  declare title: string
  /** Formatted text. */
  declare content: string
  declare image: string | null
  /** A picture that takes the place of `image`, as a data URL. */
  declare new_image?: string | null
  declare author: Person
  declare created_at: string
  /** A new one: all members are told. */
  declare notif: boolean
}
