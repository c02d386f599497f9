import { BaseModel } from './BaseModel'
import type { WalletBalance } from './User'

/** One payee's payment of a booking, always addressed under that booking. The back end works out its amount. */
export class ReservationPayment extends BaseModel {
  static resource = 'payment'
  declare id?: number
  /** The payee. */
  declare user_id: number
  declare amount: number
  /** Who took it. */
  declare receiver_id: number
  /** `cash` false: taken from the wallet. */
  declare data: { cash: boolean; note: string | null; payment_fiskal: string | null }
}

/** What is sent to record a payment. */
export interface PaymentBody {
  /** `price`: what the payee's side pays. */
  player: { id: number; price?: number }
  wallet?: WalletBalance
  receiver_id?: number
  buyer?: { id: number }
  cash: boolean
  /** The payee pays all that is open of the booking. */
  for_all: boolean
  note: string
  payment_fiskal?: string | null
}
