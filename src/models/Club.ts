import { BaseModel } from './BaseModel'
import { ExpenseType } from './ExpenseType'
import { FeePayment } from './FeePayment'
import { MembershipType } from './MembershipType'
import type { Surface } from './Surface'
import type { Person } from './User'

export interface SocialLinks {
  facebook: string | null
  instagram: string | null
  twitter: string | null
}

export class Club extends BaseModel {
  static resource = 'club'
  declare id: number
  declare name: string
  declare logo: string | null
  declare subdomain: string
  /** Host name of the club's web application. */
  declare domain: string
  declare email: string
  declare phone: string
  declare address: string
  declare city: string
  declare county: string
  declare region: string
  declare postal_code: string
  declare latitude: number
  declare longitude: number
  declare description: string
  declare type: 'classic' | 'tournament'
  declare is_active: boolean
  /** 1: new members can't book until an administrator confirms them. */
  declare validate_user: 0 | 1
  /** True: all members see the names on bookings, although the field's name suggests the opposite. False: only staff see them. */
  declare hide_personal_data: boolean
  /** True: the ranking list is shown, although the field's name suggests the opposite. */
  declare hide_ranks: boolean
  /** Members may create competitions. */
  declare show_competitions: boolean
  /** 1: the club keeps wallets, which are prepaid accounts of its members. */
  declare payment_accontation: 0 | 1
  declare payment_online: 0 | 1
  /** Staff see which bookings were not made by staff. */
  declare is_w2p: boolean
  /** 0: normal play; any other value: outdoor play is interrupted. */
  declare weather: number
  /** Days of interrupted play, by date. */
  declare canceled: Record<string, boolean>
  declare social: SocialLinks | null
  declare hero_images: Record<string, string>
  declare main_thread: number
  declare owner?: Person | null
  declare memberships?: MembershipType[]
  declare surfaces?: Surface[]

  membershipTypes() {
    return this.related(MembershipType)
  }

  /** Loads one membership type. The back end only returns the whole list. */
  async membershipType(id: number) {
    return (await this.membershipTypes().all()).find(type => type.id === id)
  }

  payments() {
    return this.related(FeePayment)
  }

  otherExpenses() {
    return this.related(ExpenseType)
  }
}
