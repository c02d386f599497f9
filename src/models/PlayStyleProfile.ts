import { BaseModel } from './BaseModel'
import type { Person } from './User'

export interface PlayStyle {
  /** 0 defensive to 100 offensive. */
  play: { type: number; speed: number }
  /** Serve, forehand, backhand, baseline, volley and slice, about 300 together; [] not rated. */
  strokes: number[]
}

/** How one member rates another's play, or his own. */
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
