import { BaseModel } from './BaseModel'
import type { Team } from './Team'
import type { Tournament } from './Tournament'

/** How a team did in one tournament. */
export interface TournamentScore {
  id: number
  /** "*" has won it, "3/5" went out in the third of five rounds, null in the first. */
  final_status: string | null
  final_score: number | null
  /** null: it was deleted since. */
  tournament?: Pick<Tournament, 'name' | 'link' | 'winner_user' | 'data'> | null
}

/** A team by the tournament points that it has won in a span of time. Its id is the team's. */
export class TournamentRanking extends BaseModel {
  static resource = 'tournament_ranking'
  declare id: number
  declare display_name: string
  declare image: string | null
  declare players: Pick<Team['players'][number], 'id' | 'image'>[]
  declare tournament_total_score: number
  /** Oldest first. */
  declare tournament_scores?: TournamentScore[]

  /** How many of them it has won. */
  get wins() {
    return this.tournament_scores?.filter(({ tournament }) => tournament?.winner_user?.id === this.id).length ?? 0
  }
}
