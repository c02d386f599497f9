import { BaseModel } from './BaseModel'

/** A club's kind of membership with its booking rules. */
export class MembershipType extends BaseModel {
  static resource = 'membership'
  declare id: number
  declare name: string
  /** Euros a year. */
  declare price: number
  declare description: string
  /** Days ahead a booking may start. */
  declare max_reservation_span: number
  declare is_reservation_cancelable: boolean
  /** Hours before the start until which a booking may be cancelled. */
  declare reservation_cancelable: number | null
  declare max_reservation_per_period: boolean
  /** Most hours of active bookings, in spite of the name. */
  declare max_reservation_per_period_days: number
  declare has_discount: boolean
  /** 1: euros off a slot, 2: per cent. */
  declare discount_type: 1 | 2 | null
  declare discount_amount: number | null
  declare basic: 0 | 1
}
