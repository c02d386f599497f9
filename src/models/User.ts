import { BaseModel } from './BaseModel'
import type { MembershipType } from './MembershipType'
import type { MatchStats, Team, WinsLosses } from './Team'
import type { TrainerOffer } from './TrainerOffer'
import { UserMembership } from './UserMembership'

export type MemberStatus = 'member' | 'applicant' | 'blocked'

export interface ClubMember {
  id: number
  name: string
  logo: string | null
  link: string
  type: MemberStatus | null
  cashier: boolean
  admin: boolean
  message: string | null
}

/** The fields of a user that other records contain. */
export interface Person {
  id: number
  display_name: string
  image: string | null
}

export interface WalletBalance {
  id: number
  club_id: number
  amount: number
}

/** A person's account, one for all clubs. */
export class User extends BaseModel {
  static resource = 'user'
  declare id: number
  declare display_name: string
  declare first_name: string
  declare last_name: string
  declare email: string | null
  declare gender: 'M' | 'F'
  declare birth_date: string | null
  declare birthyear: number
  declare address: string
  declare city: string
  declare phone: string | null
  declare hidden_fields: { hide_my_phone?: boolean }
  declare image: string | null
  declare link: string
  /** The age range, such as "30-40". */
  declare range: string
  declare lang: string
  declare rating: number
  /** Ids of the clubs that the user administers. */
  declare admin: number[]
  /** Administrator of the current club. */
  declare is_admin: boolean
  /** The id of the user's `TrainerOffer` in the current club. In the portal: in any club. */
  declare is_trainer: number | false | null
  declare primary_club_id: number | null
  declare club_member: Record<string, ClubMember>
  declare membership: Partial<MembershipType> | null
  declare team: Team
  declare teams: Team[]
  declare wallets?: WalletBalance[]
  declare children?: Person[]
  declare trainer?: TrainerOffer | null
  declare winslosses?: WinsLosses
  declare stats?: MatchStats
  declare pivot?: { seed: number | null }

  memberships() {
    return this.related(UserMembership)
  }
}

/** The response of v2/me: a user's fields as plain data, for the store. */
export type SignedInUser = Omit<User, keyof BaseModel | 'memberships'> & { id: number }
