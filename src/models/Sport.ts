import { BaseModel } from './BaseModel'

export class Sport extends BaseModel {
  static resource = 'sport'
  declare id: number
  /** A catalog key. */
  declare name: string
}
