import { http } from '@/app/http'
import { BaseModel } from './BaseModel'
import type { CourtReservation } from './CourtReservation'
import type { Sport } from './Sport'
import type { Surface } from './Surface'
import { WorkingHours } from './WorkingHours'

/** One slot of a court's day. A booking holds consecutive slots, each with the booking's id. */
export interface ReservationSlot
  extends Pick<CourtReservation, 'from' | 'type' | 'name' | 'category' | 'competition' | 'created_by' | 'is_paid' | 'payment_invoice'> {
  /** 0: free. */
  id: number
  /** Time code of the slot's start: hours × 100 + minutes × 100 / 60. */
  time: number
  /** Time codes of the whole booking, on taken slots only. */
  start_time?: number
  end_time?: number
  /** Euros, undiscounted. */
  price: number
  /** The people of all sides, by their user ids; for a school training the group comes first. */
  players: { id: number; display_name: string; image: string | null; membership: string }[]
}

/** A court's day by time code. */
export type CourtDay = Record<string, ReservationSlot>

export class PlayingCourt extends BaseModel {
  static resource = 'court'
  declare id: number
  declare name: string
  declare club_id: number
  declare is_active: boolean
  declare order: number
  /** "open": outdoors. */
  declare type: 'open' | 'closed'
  declare lights: boolean
  declare surface: Surface
  declare sports?: Sport[]
  declare reservation_duration: 60 | 30
  /** 0: no single free half hour may be left beside a booking. */
  declare reservation_hole: 0 | 1
  /** False: only staff book it. */
  declare member_reservation: boolean
  declare reservation_confirmation: boolean
  declare show_on_velmora: boolean
  declare hero_image: string | null
  declare working_hours: WorkingHours[]
  /** The day asked for with the param `date`. */
  declare parsed_reservations: CourtDay
  declare club?: { id: number; name: string; logo: string; city: string }

  /** A court's slots of one day, as they stand now. */
  static async dayOn(id: number, date: string) {
    return (await PlayingCourt.query().params({ date }).find(id)).parsed_reservations
  }

  /** Sets the order in which the club's courts are listed everywhere. */
  static async reorder(courts: readonly PlayingCourt[]) {
    await http.put('v2/club/court/order', { order: courts.map(({ id }) => id) })
  }

  /** The opening hours with their prices; other rules only put hours under a category. */
  prices() {
    return this.working_hours.filter(({ category_id }) => !category_id)
  }

  /** Puts these rules in place of the court's own. */
  async replacePrices(rules: readonly WorkingHours[]) {
    const working_hours = rules.map(({ cron, price, membership_id }) => ({ cron, price, membership_id, membership: { id: membership_id } }))
    await new WorkingHours({ working_hours }).for(this).save()
  }
}
