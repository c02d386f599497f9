import { BaseModel } from './BaseModel'
import type { MembershipType } from './MembershipType'

/** The membership type of a user in a club. A user has at most one in each club. */
export class UserMembership extends BaseModel {
  static resource = 'membership'
  declare membership_id: number
  declare membership: MembershipType | null
}
