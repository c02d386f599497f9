import { BaseModel } from './BaseModel'

export class Surface extends BaseModel {
  static resource = 'surface'
  declare id: number
  /** A message key. */
  declare title: string
  /** Selects the colour: the class "badge-<badge>". */
  declare badge: string
}
