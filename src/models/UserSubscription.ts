import { BaseModel } from './BaseModel'

/** A pupil's place on a plan; without a price it keeps the one it has. */
export class UserSubscription extends BaseModel {
  static resource = 'user_subscription'
  declare id: number
  declare is_paused: boolean
  declare price?: number
}
