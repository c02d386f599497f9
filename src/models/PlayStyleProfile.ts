import { BaseModel } from './BaseModel'
import type { Person } from './User'

export interface PlayStyle {
  /** Both 0 to 100. `type`: 0 is defensive, 100 offensive. */
  play: { type: number; speed: number }
  /** Points for serve, forehand, backhand, baseline, volley and slice. Their sum is about 300. []: not rated. */
  strokes: number[]
}

/** A member's rating of another player's style of play, or of their own. */
export class PlayStyleProfile extends BaseModel {
  static resource = 'play_style'
  declare id: number
  /** The rated user. */
  declare player: { id: number }
  declare owner_id: number
  declare owner?: Person | null
  declare data: PlayStyle
  declare created_at: string
}
