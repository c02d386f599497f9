import { BaseModel } from './BaseModel'

/** How often a member of the current club booked in a span of time. */
export class MemberReservationStats extends BaseModel {
  static resource = 'member_reservation_stats'
  declare display_name: string
  declare image: string | null
  /** The member; may be missing. */
  declare players?: { id: number }[]
  /** Cancelled ones included. */
  declare reservations_count: number
  /** The cancelled ones. */
  declare inactive_reservations_count: number
}
