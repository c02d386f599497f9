import { BaseModel } from './BaseModel'
import type { Person } from './User'

/** A player's racquet. */
export class Equipment extends BaseModel {
  static resource = 'equipment'
  declare id: number
  declare name: string
  declare description: string
  /** On saving a data URL. */
  declare image: string | null
  /** The preferred string, and the tension in kilograms as it was typed. */
  declare data: { string?: string; tension?: string | number | null }
  /** Written only: whose it is. */
  declare player?: Person
}
