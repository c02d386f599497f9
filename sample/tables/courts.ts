import { Table, type Row } from '../engine/table'

export interface CourtRow extends Row {
  name: string
  club_id: number
  is_active: boolean
  order: number
  type: 'open' | 'closed'
  lights: boolean
  surface_id: number | null
  sports: number[]
  reservation_duration: 60 | 30
  reservation_hole: 0 | 1
  member_reservation: boolean
  reservation_confirmation: boolean
  show_on_velmora: boolean
  hero_image: string | null
}

/** A weekly rule for when the court is open, and the price per slot. */
export interface HoursRow extends Row {
  court_id: number
  cron: string
  price: number
  /** The membership with this price; null: all others. */
  membership_id: number | null
  /** Rules with a category only mark hours. They don't affect opening hours and prices. */
  category_id: number | null
}

export interface HoursCategoryRow extends Row {
  name: string
  description: string
  color: string
  is_paid: 0 | 1
  is_attractive: 0 | 1
  type: string
  selected_type: object
  club_id: number
}

export const courts = new Table<CourtRow>()
export const workingHours = new Table<HoursRow>()
export const hoursCategories = new Table<HoursCategoryRow>()

export const plainCourt = (): Omit<CourtRow, 'id' | 'name' | 'club_id'> => ({
  is_active: true,
  order: 0,
  type: 'open',
  lights: false,
  surface_id: null,
  sports: [],
  reservation_duration: 60,
  reservation_hole: 1,
  member_reservation: true,
  reservation_confirmation: false,
  show_on_velmora: false,
  hero_image: null,
})
