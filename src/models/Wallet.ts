import { BaseModel } from './BaseModel'
import type { Person } from './User'
import type { WalletTransaction } from './WalletTransaction'

/** A member's prepaid account in one club. Only transactions change its balance. */
export class Wallet extends BaseModel {
  static resource = 'wallet'
  declare id: number
  declare club_id: number
  declare owner_id: number
  declare owner?: Person | null
  /** The balance. Negative: the member owes the club. */
  declare amount: number
  declare transactions?: WalletTransaction[]
}
