import { http } from '@/app/http'
import type { CompetitionDocument } from './CompetitionDocument'
import type { CompetitionStatus } from './League'
import { Roster } from './Roster'
import type { Team } from './Team'
import type { TournamentRound } from './TournamentRound'
import { User, type Person } from './User'

/** A competitor in a tournament. `final_status` "*": won the tournament; "3/5": reached the third of five rounds. */
export type Entrant = Team & { pivot: { final_status: string | null; final_score: number | null; seed: number | null } }

/** The winner's photo and text on a finished tournament. `new_image` is a data URL that is only sent, never returned. */
export interface WinnerPhoto {
  description: string
  image: string | null
  new_image?: string | null
}

/** A knock-out tournament. */
export class Tournament extends Roster {
  static resource = 'tournament'
  declare name: string
  declare type: 'SingleElimination'
  declare status: CompetitionStatus
  declare access_level: 'private' | 'open'
  declare is_doubles: boolean
  /** The size of the bracket; 0: as large as the number of entries requires. */
  declare number_of_players: number
  /** 1: entries are limited to the size of the bracket. */
  declare boarding_type: 0 | 1 | null
  declare club_id: number
  declare club?: { id: number; name: string; city: string }
  declare application_deadline: string | null
  declare active_from: string | null
  declare active_to: string | null
  declare price: number | null
  declare online_payment: 0 | 1
  /** Sets needed to win a match. */
  declare playing_sets: number | null
  declare game_in_set: number | null
  declare last_set: string | null
  declare description: string
  /** The strength of the tournament: the ranking points for its winner. */
  declare cup_scoring: number | null
  declare show_on_velmora: boolean
  declare show_in_club: boolean
  /** The finished league from which the players were imported. */
  declare league_id: number | null
  declare league?: { id: number; name: string } | null
  /** Settings. Rankings read the strength from here. */
  declare data?: { cup_scoring: number | null }
  declare players_count: number
  declare winner_user: Team | null
  declare winner?: WinnerPhoto
  declare link: string
  declare players?: Entrant[]
  declare admins?: Person[]
  /** The last round is the final. */
  declare rounds?: TournamentRound[]
  /** The seeded competitors. Filled in by the client from `findSeeds`. */
  declare seeds?: Entrant[]
  declare documents?: CompetitionDocument[]
  declare thread?: { id: number } | null
  /** True: the back end creates the matches of all rounds again. Only sent, never returned. */
  declare createGames?: boolean

  /** Loads the seeded competitors in the order of their seeds. */
  async findSeeds() {
    const { data } = await this.related(User).where('seed', true).get()
    return (data as unknown as Entrant[]).sort((a, b) => (a.pivot.seed ?? 0) - (b.pivot.seed ?? 0))
  }

  /** Imports the players of a finished league. */
  async importFrom(leagueId: number) {
    await http.get(`${this.endpoint()}/import/${leagueId}`)
  }
}
