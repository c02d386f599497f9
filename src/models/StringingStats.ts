import { BaseModel } from './BaseModel'

/** The number and total of a member's stringing orders. */
export class StringingBuyerStats extends BaseModel {
  static resource = 'stringing_buyer_stats'
  /** The member's user id. */
  declare id: number
  declare display_name: string
  declare image: string | null
  declare orders_count: number
  declare orders_total: number
}

/** The number of a stringer's completed jobs. */
export class StringingStringerStats extends BaseModel {
  static resource = 'stringing_stringer_stats'
  /** The stringer's user id. */
  declare id: number
  declare display_name: string
  declare image: string | null
  declare work_orders_count: number
}
