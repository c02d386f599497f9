import { BaseModel } from './BaseModel'
import type { WalletBalance } from './User'

/** One player's payment for a booking. Its API path contains the booking: reservation/3/payment. The back end calculates the amount. */
export class ReservationPayment extends BaseModel {
  static resource = 'payment'
  declare id?: number
  /** The player who paid. */
  declare user_id: number
  declare amount: number
  /** The member of staff who received the money. */
  declare receiver_id: number
  /** `cash` false: paid from the wallet. */
  declare data: { cash: boolean; note: string | null; payment_fiskal: string | null }
}

/** The request body that records a payment. */
export interface PaymentBody {
  /** The player who pays. `price`: the price for their side. */
  player: { id: number; price?: number }
  wallet?: WalletBalance
  receiver_id?: number
  buyer?: { id: number }
  cash: boolean
  /** True: the player pays the whole open amount of the booking. */
  for_all: boolean
  note: string
  payment_fiskal?: string | null
}
