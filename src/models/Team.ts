import { BaseModel } from './BaseModel'
import type { MembershipType } from './MembershipType'
import type { Person } from './User'

/** A competing side: every user owns a singles team, a doubles pair is a team of two. */
export class Team extends BaseModel {
  static resource = 'team'
  declare id: number
  declare display_name: string
  declare image: string | null
  declare players: (Person & { range: string })[]
  declare is_doubles: boolean
  declare rating: number
  declare rating_club: number | null
  declare link: string
  /** That of a singles team's player in the club, empty without one. */
  declare membership: Partial<MembershipType>
}
