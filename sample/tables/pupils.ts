/*
 * Declares the rows for pupils' attendance, trainers' reports, payment plans and subscriptions,
 * and creates a Table for each. Trainings have no table of their own: they are bookings with a
 * `school_group_id`, and attendances and reports refer to them by `reservation_id`.
 */
import { Table, type Row } from '../engine/table'
import { bookings } from './bookings'

/** A pupil's attendance at a training. */
export interface AttendanceRow extends Row {
  user_id: number
  reservation_id: number
}

export interface ReportBody {
  notes: { title: string; description: string }[]
  /**
   * An entry is either a heading or a question with a score. Check for `heading` before reading
   * `score`, which headings don't have.
   */
  questionary: ({ name: string; heading: true } | { name: string; score: number })[]
}

export interface ReportRow extends Row {
  user_id: number
  trainer_id: number
  reservation_id: number
  data: ReportBody
  created_at: string
}

export interface Warning {
  when: number
  text: string
  app: boolean
  push: boolean
  mail: boolean
}

export interface PlanRow extends Row {
  club_id: number
  name: string
  description: string
  interval: 'month' | '3months' | '6months' | '12months'
  price: number | null
  bank_account: string | null
  status: 'active' | 'pause'
  sending_bills: 'first' | 'middle' | 'between' | 'last'
  automatic_bill_sending: boolean
  start_date: string
  warnings: Warning[]
}

/** A pupil's plan. */
export interface SubscriptionRow extends Row {
  user_id: number
  plan_id: number
  is_paused: 0 | 1
  /** null: the plan's price. */
  price: number | null
}

export const attendances = new Table<AttendanceRow>()
export const reports = new Table<ReportRow>()
export const plans = new Table<PlanRow>()
export const subscriptions = new Table<SubscriptionRow>()

/**
 * Leaves out deleted bookings and puts the earliest first. `from` is compared as text, so the
 * order is right only while its format sorts by time.
 */
export const trainingsOf = (groupId: number) =>
  bookings.where(booking => booking.school_group_id === groupId && !booking.deleted_at).sort((a, b) => (a.from < b.from ? -1 : 1))
