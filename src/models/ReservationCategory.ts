import { BaseModel } from './BaseModel'

/** A label for special bookings. */
export class ReservationCategory extends BaseModel {
  static resource = 'reservation_category'
  declare id: number
  declare name: string
  declare description: string
  /** "#rrggbb" */
  declare color: string
  /** 1: bookings in this category count as paid. */
  declare is_paid: 0 | 1
  declare image: { id: number; link: string } | null
  declare image_id: number | null
  declare club_id: number
}
