import { BaseModel } from './BaseModel'
import type { MatchResult } from './MatchResult'
import type { Team } from './Team'
import { User } from './User'

/** A side as matches carry it. In tournaments it may be seeded. */
export type Side = Team & { seed?: number | null }

export type GameType = 'App\\Models\\TournamentRound' | 'App\\Models\\League\\Group' | 'App\\Notifications\\NewReservation'

/** One scheduled match of a league's group or a tournament's round, or one agreed on a booking. */
export class Game extends BaseModel {
  static resource = 'game'
  declare id: number
  /** At most two, in the order of the draw. */
  declare players: Side[]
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
}
