import { BaseModel } from './BaseModel'
import type { Person } from './User'

/** A player's racquet. */
export class Equipment extends BaseModel {
  static resource = 'equipment'
  declare id: number
  declare name: string
  declare description: string
  /** A link; to change the picture, send a data URL. */
  declare image: string | null
  /** The preferred string, and the tension in kilograms as typed by the user. */
  declare data: { string?: string; tension?: string | number | null }
  /** The owner. Only sent, never returned. */
  declare player?: Person
}
