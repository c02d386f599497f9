import { BaseModel } from './BaseModel'

/** A pupil's subscription to a plan. An update without a price keeps the current one. */
export class UserSubscription extends BaseModel {
  static resource = 'user_subscription'
  declare id: number
  declare is_paused: boolean
  declare price?: number
}
