import { http } from '@/app/http'
import { BaseModel } from './BaseModel'
import type { MatchResult } from './MatchResult'
import type { Team } from './Team'
import { User } from './User'
import type { LiveMatchState } from '@/rules/liveMatch'

/** A side of a match. Only tournaments have seeds. */
export type SeededTeam = Team & { seed?: number | null }

export type GameType = 'App\\Models\\TournamentRound' | 'App\\Models\\League\\Group' | 'App\\Notifications\\NewReservation'

/** After this timeout the score is sent again. */
const requestOptions = { timeout: 10_000 }

/** A scheduled match: of a league's group, of a tournament's round, or agreed with a court booking. */
export class Game extends BaseModel {
  static resource = 'game'
  declare id: number
  /** At most two sides, in the order of the draw. */
  declare players: SeededTeam[]
  declare is_doubles: boolean
  /** 1: the first side gave up; 2: the second side gave up; 3: cancelled without a winner. */
  declare is_surrendered: 0 | 1 | 2 | 3 | null
  declare reservation: { id: number; from: string; court: { id: number; name: string } | null } | null
  declare result: MatchResult | null
  /** null: never scored live; 1: live scoring is running; 0: live scoring has ended. */
  declare live: 0 | 1 | null
  declare winner: 0 | 1 | null
  declare played_at: string | null
  declare date: string | null
  declare type_type: GameType

  /** Replaces the sides of the match. */
  seat(players: readonly Pick<Team, 'id'>[]) {
    return new User().for(this).attach({ players })
  }

  /** Removes one side from the match. */
  unseat(side: Pick<Team, 'id'>) {
    return new User({ id: side.id }).for(this).detach('player')
  }

  /** Starts live scoring. Can be repeated until the first point. */
  async startLive(live_data: LiveMatchState) {
    return (await http.post<MatchResult>(`${this.endpoint()}/live`, { live_data }, requestOptions)).data
  }

  async saveLive(live_data: LiveMatchState) {
    return (await http.put<MatchResult>(`${this.endpoint()}/live`, { live_data, live: 1 }, requestOptions)).data
  }

  /** Ends live scoring. The last saved state becomes the result. */
  async endLive() {
    await http.put(`${this.endpoint()}/live`, { live: 0 }, requestOptions)
  }
}
