import { BaseModel } from './BaseModel'
import type { Person } from './User'

/** A short message under a result or a classified ad. To create one, send only `message`. */
export class Comment extends BaseModel {
  static resource = 'comment'
  declare id: number
  declare message: string
  /** The author. */
  declare player: Person
  declare player_id: number
  declare created_at: string
}
