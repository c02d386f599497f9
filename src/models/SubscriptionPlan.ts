import { BaseModel } from './BaseModel'
import { User } from './User'

/** A warning about an unpaid bill. `when`: days after the bill. */
export interface PaymentWarning {
  when: number
  text: string
  app: boolean
  push: boolean
  mail: boolean
}

/** A subscription plan for pupils of the school. */
export class SubscriptionPlan extends BaseModel {
  static resource = 'subscription'
  declare id: number
  declare name: string
  declare description: string
  declare interval: 'month' | '3months' | '6months' | '12months'
  declare price: number | null
  declare bank_account: string | null
  declare status: 'active' | 'pause'
  /** "middle" and "between" both mean the middle of the month. */
  declare sending_bills: 'first' | 'middle' | 'between' | 'last'
  declare automatic_bill_sending: boolean
  declare start_date: string
  declare warnings: [PaymentWarning, PaymentWarning]

  /** Subscribes pupils of a school group to this plan. `all`: the whole group. */
  subscribe(pupils: readonly { id: number }[], groupId: number, all: boolean) {
    return new User().for(this).attach({ users: pupils.map(({ id }) => ({ id })), type: 'schoolGroup', type_id: groupId, all })
  }
}
