import { Table, type Row } from '../engine/table'

/** A player's payment for a booking. */
export interface BookingPaymentRow extends Row {
  reservation_id: number
  user_id: number
  amount: number
  receiver_id: number
  cash: boolean
  note: string | null
  payment_fiskal: string | null
  /** null: cash. */
  wallet_id: number | null
  created_at: string
}

export interface TransactionRow extends Row {
  wallet_id: number
  /** The user who recorded it. */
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
  /** A copy of the membership or expense. An id wouldn't be enough: the two tables can have the same ids. */
  type: object | null
  created_at: string
}

export const bookingPayments = new Table<BookingPaymentRow>()
export const transactions = new Table<TransactionRow>()
export const expenseTypes = new Table<ExpenseTypeRow>()
export const fees = new Table<FeeRow>()
