import { BaseModel } from './BaseModel'
import type { MembershipType } from './MembershipType'

/** A user's link to one membership type; one at most in a club. */
export class UserMembership extends BaseModel {
  static resource = 'membership'
  declare membership_id: number
  declare membership: MembershipType | null
}
