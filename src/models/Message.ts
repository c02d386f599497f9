import { BaseModel } from './BaseModel'
import type { Person } from './User'
import type { Term } from '@/rules/proposal'

export type MessageKind = '' | 'image' | 'terms'

/** One message of a thread. It is created below the thread, with `type` for its kind. */
export class Message extends BaseModel {
  static resource = 'message'
  declare id: number
  /** The author. */
  declare player: Person
  /** Text, the caption of a picture, or the proposed terms. */
  declare message: string | Term[]
  declare multimedia_type: MessageKind
  /** The picture's link. */
  declare multimedia: string
  declare created_at: string
}
