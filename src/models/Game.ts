import { http } from '@/app/http'
import { BaseModel } from './BaseModel'
import type { MatchResult } from './MatchResult'
import type { Team } from './Team'
import { User } from './User'
import type { LiveMatchState } from '@/rules/liveMatch'

/** A side as matches carry it. In tournaments it may be seeded. */
export type SeededTeam = Team & { seed?: number | null }

export type GameType = 'App\\Models\\TournamentRound' | 'App\\Models\\League\\Group' | 'App\\Notifications\\NewReservation'

/** A point that takes longer is sent again. */
const requestOptions = { timeout: 10_000 }

/** One scheduled match of a league's group or a tournament's round, or one agreed on a booking. */
export class Game extends BaseModel {
  static resource = 'game'
  declare id: number
  /** At most two, in the order of the draw. */
  declare players: SeededTeam[]
  declare is_doubles: boolean
  /** 1 and 2: the first or the second side gave up; 3: cancelled, nobody wins. */
  declare is_surrendered: 0 | 1 | 2 | 3 | null
  declare reservation: { id: number; from: string; court: { id: number; name: string } | null } | null
  declare result: MatchResult | null
  /** null: never scored live; 1: it is being; 0: that is over. */
  declare live: 0 | 1 | null
  declare winner: 0 | 1 | null
  declare played_at: string | null
  declare date: string | null
  declare type_type: GameType

  /** Sets the whole list of sides. */
  seat(players: readonly Pick<Team, 'id'>[]) {
    return new User().for(this).attach({ players })
  }

  /** Takes one side out. */
  unseat(side: Pick<Team, 'id'>) {
    return new User({ id: side.id }).for(this).detach('player')
  }

  /** Begins to score it live; again, as long as nothing was scored. */
  async startLive(live_data: LiveMatchState) {
    return (await http.post<MatchResult>(`${this.endpoint()}/live`, { live_data }, requestOptions)).data
  }

  async keepLive(live_data: LiveMatchState) {
    return (await http.put<MatchResult>(`${this.endpoint()}/live`, { live_data, live: 1 }, requestOptions)).data
  }

  /** What was kept last is its result. */
  async endLive() {
    await http.put(`${this.endpoint()}/live`, { live: 0 }, requestOptions)
  }
}
