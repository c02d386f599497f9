import { http } from '@/app/http'
import type { CompetitionDocument } from './CompetitionDocument'
import { LeagueGroup } from './LeagueGroup'
import { Roster } from './Roster'
import type { Team } from './Team'
import type { Person } from './User'

/** 0: private, in preparation; 1: draw; 2: open, in preparation; 3: registration; 4: active; 5: finished. */
export type CompetitionStatus = '0' | '1' | '2' | '3' | '4' | '5'

export type Competitor = Team & { pivot: { league_id: number; user_id: number; admin: 0 | 1; player: 0 | 1; rank: number; score: number } }

/**
 * A pyramid league or an Elo league. A pyramid league has ranked groups; after each cycle the first players of a group
 * move up and the last ones move down. In an Elo league all players can play each other.
 */
export class League extends Roster {
  static resource = 'league'
  declare name: string
  declare classification: 'pyramid' | 'elo'
  declare type: 'private' | 'open'
  declare is_doubles: boolean
  declare status: CompetitionStatus
  declare club_id: number
  declare club?: { id: number; name: string; city: string }
  declare number_of_groups: number
  declare players_in_groups: number
  /** How many times two competitors of a group play each other. */
  declare rounds_of_play: number
  /** Sets needed to win a match. */
  declare playing_sets: number
  declare game_in_set: number
  declare last_set: string
  declare move_up: number
  declare move_down: number
  /** Points for a win. */
  declare points: number | null
  /** The loser's points for each set won. */
  declare points_loser: number | null
  /** Points that the winner loses for each set lost. */
  declare points_set_winner: number
  /** The loser's points for playing the match. */
  declare points_match: number | null
  declare groups_custom_points: 0 | 1
  declare freeze: 0 | 1
  declare show_on_velmora: boolean
  declare show_in_club: boolean
  declare description: string
  declare start_date: string | null
  declare finish_onboarding: string | null
  declare application_deadline: string | null
  declare finish_date: string | null
  /** 1: entries are limited to the number of places in the groups. */
  declare boarding_type: 0 | 1 | null
  declare players?: Competitor[]
  declare admins?: Person[]
  declare groups?: LeagueGroup[]
  declare documents?: CompetitionDocument[]
  declare thread?: { id: number } | null
  /** The previous cycle. */
  declare parent?: League | null
  /** The next cycle. */
  declare child?: League | null

  constructor(fields: object = {}) {
    super(fields)
    if (this.groups) this.groups = this.groups.map(group => new LeagueGroup(group))
  }

  /** Saves the order of the groups. */
  orderGroups(groups: LeagueGroup[]) {
    return http.post(`v2/league/${this.id}/order`, { order: groups.map(({ id }) => id) })
  }
}
