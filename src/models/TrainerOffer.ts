import { BaseModel } from './BaseModel'

/** A trainer's offer of lessons to members. */
export class TrainerOffer extends BaseModel {
  static resource = 'trainer'
  declare id: number
  declare user_id: number
  declare available: 0 | 1
  /** Euros per hour; 0: by agreement. */
  declare price: number
  declare court_included: 0 | 1
  declare description: string
  declare show_phone: 0 | 1
}
