import { http } from '@/app/http'
import { BaseModel } from './BaseModel'
import type { MembershipType } from './MembershipType'
import type { Person, User } from './User'

/** Matches won and lost. */
export interface WinsLosses {
  wins: number
  losses: number
}

/** What somebody won, of what he played. `points` are games. */
export interface MatchStats {
  stats: { wins: number; first_set_wins: number; sets: number; points: number; tie_breaks: number }
  total: { total: number; competition: number; friendly: number; sets: number; points: number; tie_breaks: number }
}

/** A user as his teams carry him. */
export type TeamPlayer = Person & Pick<User, 'range'> & Partial<Pick<User, 'first_name' | 'last_name' | 'link' | 'phone' | 'hidden_fields'>> & {
  rating_club?: number | null
}

/** A competing side: every user owns a singles team, a doubles pair is a team of two. */
export class Team extends BaseModel {
  static resource = 'team'
  declare id: number
  declare number_of_players: 1 | 2
  declare is_doubles: boolean
  declare display_name: string
  /** That of a pair without its own is the default one, see `facesOf`. */
  declare image: string | null
  /** Replaces the picture, as a data URL; only sent. */
  declare new_image?: string | null
  declare link: string
  /** Of a pair the captain first. */
  declare players: TeamPlayer[]
  declare primary_contact_id: number | null
  declare primary_contact?: TeamPlayer | null
  declare range: string
  declare phone: string | null
  declare rating: number
  declare rating_club: number | null
  declare rating_global: number
  declare rank_club: number
  declare rank_global: number
  /** The ratings as whole numbers. */
  declare score: number
  declare score_club: number
  /** With the parameter `wins`. */
  declare winslosses?: WinsLosses
  /** With the parameter `stats`. */
  declare stats?: MatchStats
  /** That of a singles team's player in the club, empty without one. */
  declare membership: Partial<MembershipType>
  declare club_member: Record<string, { id: number; name: string; logo: string | null }>
  /** Among a competition's competitors. */
  declare seed?: number | null

  async delete() {
    if (!this.id) throw new TypeError('This team has no id')
    await http.delete(this.endpoint(), { data: { id: this.id } })
  }
}
