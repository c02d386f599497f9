import { BaseModel } from './BaseModel'

/** The number of bookings that a member of the current club made in a period. */
export class MemberReservationStats extends BaseModel {
  static resource = 'member_reservation_stats'
  declare display_name: string
  declare image: string | null
  /** The member; may be missing. */
  declare players?: { id: number }[]
  /** All bookings, including the cancelled ones. */
  declare reservations_count: number
  /** Cancelled bookings. */
  declare inactive_reservations_count: number
}
