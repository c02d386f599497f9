import { BaseModel } from './BaseModel'
import type { Person } from './User'
import type { Wallet } from './Wallet'

/** A deposit into a wallet; with a negative amount, a charge. */
export class WalletTransaction extends BaseModel {
  static resource = 'wallet_transaction'
  declare id: number
  declare wallet_id: number
  /** The user who recorded it. */
  declare user_id: number
  declare amount: number
  declare note: string
  declare created_at: string
  declare user?: Person | null
  declare wallet?: Wallet
}
