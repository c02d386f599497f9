import type { CompetitionDocument } from './CompetitionDocument'
import type { CompetitionStatus } from './League'
import { Roster } from './Roster'
import type { Team } from './Team'
import type { Person } from './User'

/** A competitor in a tournament: "*" has won it, "3/5" reached the third of five rounds. */
export type Entrant = Team & { pivot: { final_status: string | null; final_score: number | null; seed: number | null } }

/** A knock-out tournament. */
export class Tournament extends Roster {
  static resource = 'tournament'
  declare name: string
  declare type: 'SingleElimination'
  declare status: CompetitionStatus
  declare is_doubles: boolean
  declare club_id: number
  declare club?: { id: number; name: string; city: string }
  declare application_deadline: string | null
  declare active_to: string | null
  declare cup_scoring: number | null
  declare players_count: number
  declare players?: Entrant[]
  declare admins?: Person[]
  declare documents?: CompetitionDocument[]
}
