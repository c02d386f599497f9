import { BaseModel } from './BaseModel'
import type { ExpenseType } from './ExpenseType'
import type { MembershipType } from './MembershipType'
import type { Person } from './User'

/** The type of a fee. A membership type and an expense type may have the same id. */
export type FeeKind = MembershipType | ExpenseType

/** Months between two reminders; 0: no reminders. */
export type Reminder = 0 | 1 | 12

/** A fee payment that staff recorded for a member. It doesn't change the member's wallet. */
export class FeePayment extends BaseModel {
  static resource = 'payment'
  declare id: number
  declare amount: number
  declare date: string
  declare created_at: string
  /** The payer. */
  declare user?: Person | null
  /** The member of staff who recorded it. */
  declare receiver?: Person | null
  /** null: an amount without a type. */
  declare type?: FeeKind | null
}

/** The request body for a fee payment. `price` is its amount. */
export interface FeeBody {
  id?: number
  price: number | null
  type: FeeKind | null
  playerList: { id: number }[]
  reminder?: Reminder
}
