import { BaseModel } from './BaseModel'
import type { Game } from './Game'

/** One round of a tournament. */
export class TournamentRound extends BaseModel {
  static resource = 'tournament_round'
  declare id: number
  declare tournament_id: number
  /** In the order of the bracket: the winners of the first and the second match play each other, and so on. */
  declare games?: Game[]
}
