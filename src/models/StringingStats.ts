import { BaseModel } from './BaseModel'

/** How much stringing a member ordered. */
export class StringingBuyerStats extends BaseModel {
  static resource = 'stringing_buyer_stats'
  /** The member's. */
  declare id: number
  declare display_name: string
  declare image: string | null
  declare orders_count: number
  declare orders_total: number
}

/** How much somebody strung. */
export class StringingStringerStats extends BaseModel {
  static resource = 'stringing_stringer_stats'
  /** The stringer's. */
  declare id: number
  declare display_name: string
  declare image: string | null
  declare work_orders_count: number
}
