import { BaseModel } from './BaseModel'

/** A membership type of a club, with its booking rules. */
export class MembershipType extends BaseModel {
  static resource = 'membership'
  declare id: number
  declare name: string
  /** Euros per year. */
  declare price: number
  declare description: string
  /** How many days ahead members can book. */
  declare max_reservation_span: number
  /** Only shown. Whether members can cancel depends on `reservation_cancelable` alone. */
  declare is_reservation_cancelable: boolean
  /** Members can cancel until this many hours before the start. null: until the start. */
  declare reservation_cancelable: number | null
  declare max_reservation_per_period: boolean
  /** The maximum number of hours in active bookings, not days as the name suggests. */
  declare max_reservation_per_period_days: number
  declare has_discount: boolean
  /** 1: `discount_amount` is in euros per slot; 2: in per cent. */
  declare discount_type: 1 | 2 | null
  declare discount_amount: number | null
  declare basic: 0 | 1
}
