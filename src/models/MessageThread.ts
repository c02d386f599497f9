import { BaseModel } from './BaseModel'
import type { Person } from './User'

/** A conversation of two or more members. */
export class MessageThread extends BaseModel {
  static resource = 'thread'
  declare id: number
  /** Its members, the signed-in user among them; a new thread may name the others alone. */
  declare players: Person[]
  declare title: string
  declare updated_at: string
}
