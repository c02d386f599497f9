import { Table, type Row } from '../engine/table'

/** One payee's payment of a booking. */
export interface BookingPaymentRow extends Row {
  reservation_id: number
  user_id: number
  amount: number
  receiver_id: number
  cash: boolean
  note: string | null
  payment_fiskal: string | null
  /** The wallet it was taken from. */
  wallet_id: number | null
  created_at: string
}

export interface TransactionRow extends Row {
  wallet_id: number
  /** Who recorded it. */
  user_id: number
  amount: number
  note: string
  created_at: string
}

export interface ExpenseTypeRow extends Row {
  club_id: number
  name: string
  price: number
}

export interface FeeRow extends Row {
  club_id: number
  user_id: number
  receiver_id: number
  amount: number
  /** The membership or expense it was recorded for, as it was then; their ids may collide. */
  type: object | null
  created_at: string
}

export const bookingPayments = new Table<BookingPaymentRow>()
export const transactions = new Table<TransactionRow>()
export const expenseTypes = new Table<ExpenseTypeRow>()
export const fees = new Table<FeeRow>()
