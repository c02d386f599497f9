import { BaseModel } from './BaseModel'
import type { Person } from './User'
import type { Term } from '@/rules/proposal'

export type MessageType = '' | 'image' | 'terms'

/** A message of a thread. Requests that create one contain its type as `type`, not as `multimedia_type`. */
export class Message extends BaseModel {
  static resource = 'message'
  declare id: number
  /** The author. */
  declare player: Person
  /** The text, the caption of the picture, or the proposed court times. */
  declare message: string | Term[]
  declare multimedia_type: MessageType
  /** The picture's link. */
  declare multimedia: string
  declare created_at: string
}
