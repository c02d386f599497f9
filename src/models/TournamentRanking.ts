import { BaseModel } from './BaseModel'
import type { Team } from './Team'
import type { Tournament } from './Tournament'

/** A team's result in one tournament. */
export interface TournamentScore {
  id: number
  /** "*": won the tournament; "3/5": lost in the third of five rounds; null: lost in the first round. */
  final_status: string | null
  final_score: number | null
  /** null: the tournament was deleted later. */
  tournament?: Pick<Tournament, 'name' | 'link' | 'winner_user' | 'data'> | null
}

/** A team's entry in the ranking by tournament points of a period. `id` is the team's id. */
export class TournamentRanking extends BaseModel {
  static resource = 'tournament_ranking'
  declare id: number
  declare display_name: string
  declare image: string | null
  declare players: Pick<Team['players'][number], 'id' | 'image'>[]
  declare tournament_total_score: number
  /** Oldest first. */
  declare tournament_scores?: TournamentScore[]

  /** The number of tournaments that the team has won. */
  get wins() {
    return this.tournament_scores?.filter(({ tournament }) => tournament?.winner_user?.id === this.id).length ?? 0
  }
}
