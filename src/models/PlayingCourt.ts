import { http } from '@/app/http'
import { BaseModel } from './BaseModel'
import type { CourtReservation } from './CourtReservation'
import type { Sport } from './Sport'
import type { Surface } from './Surface'
import { WorkingHours } from './WorkingHours'

/** A slot of a court's day. A booking fills consecutive slots; each has the booking's id. */
export interface ReservationSlot
  extends Pick<CourtReservation, 'from' | 'type' | 'name' | 'category' | 'competition' | 'created_by' | 'is_paid' | 'payment_invoice'> {
  /** 0: free. */
  id: number
  /** Time code of the slot's start: hours × 100 + minutes × 100 / 60. */
  time: number
  /** Time code at which the whole booking starts; only on booked slots. */
  start_time?: number
  /** Time code at which the whole booking ends; only on booked slots. */
  end_time?: number
  /** Euros, without discounts. */
  price: number
  /** The users of all sides, with their user ids. For a school training, the first entry is the group. */
  players: { id: number; display_name: string; image: string | null; membership: string }[]
}

/** The slots of a court's day, by time code. */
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
  /** 0: bookings must not leave a single free half hour. */
  declare reservation_hole: 0 | 1
  /** False: only staff can book it. */
  declare member_reservation: boolean
  declare reservation_confirmation: boolean
  declare show_on_velmora: boolean
  declare hero_image: string | null
  declare working_hours: WorkingHours[]
  /** The day that the request's parameter `date` selects. */
  declare parsed_reservations: CourtDay
  declare club?: { id: number; name: string; logo: string; city: string }

  /** Loads the slots of a court for one day. */
  static async dayOn(id: number, date: string) {
    return (await PlayingCourt.query().params({ date }).find(id)).parsed_reservations
  }

  /** Saves the order of the club's courts. All lists use it. */
  static async reorder(courts: readonly PlayingCourt[]) {
    await http.put('v2/club/court/order', { order: courts.map(({ id }) => id) })
  }

  /** The rules with opening hours and prices. The others only assign hours to a category. */
  prices() {
    return this.working_hours.filter(({ category_id }) => !category_id)
  }

  /** Replaces the court's opening hours and prices. */
  async replacePrices(rules: readonly WorkingHours[]) {
    const working_hours = rules.map(({ cron, price, membership_id }) => ({ cron, price, membership_id, membership: { id: membership_id } }))
    await new WorkingHours({ working_hours }).for(this).save()
  }
}
