import { moment } from '../clock'
import { Table, type Row } from '../engine/table'

export interface CategoryRow extends Row {
  name: string
  description: string
  color: string
  is_paid: 0 | 1
  image_id: number | null
  club_id: number
}

export const bookingTypes = ['players', 'doubles', 'in_behalf', 'guest', 'special', 'school_group'] as const
export type BookingType = (typeof bookingTypes)[number]

export interface BookingRow extends Row {
  club_id: number
  /** The court may have been deleted. */
  court_id: number | null
  from: string
  to: string
  type: BookingType
  name: string
  /** A copy of the category at the time of the booking. */
  category: object | null
  /** Team ids. The team of the user who made the booking comes first. */
  sides: number[]
  /** The price of all slots, after the discount. */
  total: number
  /** The price for each side. */
  prices: number[]
  is_paid: boolean
  payment_invoice: string | null
  payment_note: string | null
  payment_user_id: number | null
  payment_date: string | null
  created_by_id: number | null
  created_at: string
  game_id: number | null
  watchers: number[]
  school_group_id: number | null
  deleted_at: string | null
  canceled_by_id: number | null
}

export const categories = new Table<CategoryRow>()
export const bookings = new Table<BookingRow>()

export const plainBooking = (): Omit<BookingRow, 'id' | 'club_id' | 'court_id' | 'from' | 'to'> => ({
  type: 'players',
  name: '',
  category: null,
  sides: [],
  total: 0,
  prices: [],
  is_paid: false,
  payment_invoice: null,
  payment_note: null,
  payment_user_id: null,
  payment_date: null,
  created_by_id: null,
  created_at: moment(),
  game_id: null,
  watchers: [],
  school_group_id: null,
  deleted_at: null,
  canceled_by_id: null,
})
