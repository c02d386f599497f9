import { BaseModel } from './BaseModel'
import { Comment } from './Comment'
import type { Person } from './User'
import type { AdCategory } from '@/rules/classifieds'

/** A member's ad for tennis gear. */
export class ClassifiedAd extends BaseModel {
  static resource = 'classified'
  declare id: number
  declare title: string
  /** Plain text. */
  declare description: string
  /** Euros; empty: price on request. */
  declare price: number | '' | null
  declare category: AdCategory
  declare image: string | null
  /** A new picture that replaces `image`, as a data URL. */
  declare new_image?: string | null
  /** The owner; `link` is the path of their profile. */
  declare user: Person & { phone: string | null; link: string }
  declare created_at: string

  comments() {
    return this.related(Comment)
  }
}
