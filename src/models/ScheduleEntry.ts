import { BaseModel } from './BaseModel'
import { CourtReservation } from './CourtReservation'
import type { MatchResult, MutualFigures } from './MatchResult'
import { Query } from './query'
import type { Team } from './Team'
import type { Person } from './User'

/** A court booking as the match that the club announces. */
export class ScheduleEntry extends BaseModel {
  declare id: number
  declare from: string
  declare verified?: null
  declare court: CourtReservation['court']
  declare players: Team[]
  declare watchers?: Person[]
  /** Of a competition; null for any other match. */
  declare game: { id: number; live: 0 | 1 | null; result: Pick<MatchResult, 'id' | 'game_id' | 'live_data' | 'verified'> | null } | null
  /** How the sides stood against each other before. */
  declare vsStats: Partial<MutualFigures> & { results: MatchResult[] }

  /** The matches of a day ("YYYY-MM-DD"), or those that begin later than a moment of it, with those who come to watch. */
  static on(day: string, since?: Date) {
    return new Query(ScheduleEntry, `club/schedule/${day}`).include('watchers').params({ from: since?.toISOString() })
  }

  /** Announces the user's visit, or takes it back if it was announced; answers the match as it is then. */
  async toggleVisit(userId: number) {
    return new ScheduleEntry(await new CourtReservation({ id: this.id, watcher: { id: userId } }).save())
  }
}
