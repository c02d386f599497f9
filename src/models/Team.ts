import { http } from '@/app/http'
import { BaseModel } from './BaseModel'
import type { MembershipType } from './MembershipType'
import type { Person, User } from './User'

export interface WinsLosses {
  wins: number
  losses: number
}

/** `stats` counts what was won, `total` what was played. `points` is the number of games. */
export interface MatchStats {
  stats: { wins: number; first_set_wins: number; sets: number; points: number; tie_breaks: number }
  total: { total: number; competition: number; friendly: number; sets: number; points: number; tie_breaks: number }
}

/** A user as a member of a team. */
export type TeamPlayer = Person & Pick<User, 'range'> & Partial<Pick<User, 'first_name' | 'last_name' | 'link' | 'phone' | 'hidden_fields'>> & {
  rating_club?: number | null
}

/** A side in matches. Every user has a singles team; a doubles pair is a team of two. */
export class Team extends BaseModel {
  static resource = 'team'
  declare id: number
  declare number_of_players: 1 | 2
  declare is_doubles: boolean
  declare display_name: string
  /** A pair without a picture has the default avatar here, see `facesOf`. */
  declare image: string | null
  /** A new picture, as a data URL. Only sent, never returned. */
  declare new_image?: string | null
  declare link: string
  /** The captain of a pair comes first. */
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
  /** Only returned if the request has the parameter `wins`. */
  declare winslosses?: WinsLosses
  /** Only returned if the request has the parameter `stats`. */
  declare stats?: MatchStats
  /** The player's membership in the current club, for singles teams; {}: none. */
  declare membership: Partial<MembershipType>
  declare club_member: Record<string, { id: number; name: string; logo: string | null }>
  /** The seed in a competition. */
  declare seed?: number | null

  async delete() {
    if (!this.id) throw new TypeError('This team has no id')
    await http.delete(this.endpoint(), { data: { id: this.id } })
  }
}
