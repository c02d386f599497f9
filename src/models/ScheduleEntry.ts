import { BaseModel } from './BaseModel'
import { CourtReservation } from './CourtReservation'
import type { MatchResult, MutualFigures } from './MatchResult'
import { Query } from './query'
import type { Team } from './Team'
import type { Person } from './User'

/** A match that the club announces, made from a court booking. */
export class ScheduleEntry extends BaseModel {
  declare id: number
  declare from: string
  declare verified?: null
  declare court: CourtReservation['court']
  declare players: Team[]
  declare watchers?: Person[]
  /** The match of a competition; null for any other match. */
  declare game: { id: number; live: 0 | 1 | null; result: Pick<MatchResult, 'id' | 'game_id' | 'live_data' | 'verified'> | null } | null
  /** The earlier matches between the two sides. */
  declare vsStats: Partial<MutualFigures> & { results: MatchResult[] }

  /** The matches of a day ("YYYY-MM-DD") with their spectators; with `since`, only those that start later. */
  static on(day: string, since?: Date) {
    return new Query(ScheduleEntry, `club/schedule/${day}`).include('watchers').params({ from: since?.toISOString() })
  }

  /** Adds the user to the match's spectators, or removes them. Returns the changed match. */
  async toggleVisit(userId: number) {
    return new ScheduleEntry(await new CourtReservation({ id: this.id, watcher: { id: userId } }).save())
  }
}
