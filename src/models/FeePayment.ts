import { BaseModel } from './BaseModel'
import type { ExpenseType } from './ExpenseType'
import type { MembershipType } from './MembershipType'
import type { Person } from './User'

/** What a fee is paid for. The ids of the two kinds may collide. */
export type FeeKind = MembershipType | ExpenseType

/** Months between two reminders; 0: none. */
export type Reminder = 0 | 1 | 12

/** A fee that the club recorded for a member; it moves no money of a wallet. */
export class FeePayment extends BaseModel {
  static resource = 'payment'
  declare id: number
  declare amount: number
  declare date: string
  declare created_at: string
  /** Who paid it. */
  declare user?: Person | null
  /** Who recorded it. */
  declare receiver?: Person | null
  /** Null for a plain amount. */
  declare type?: FeeKind | null
}

/** A fee as it is written: its amount travels as the price. */
export interface FeeBody {
  id?: number
  price: number | null
  type: FeeKind | null
  playerList: { id: number }[]
  reminder?: Reminder
}
