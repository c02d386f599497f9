/*
 * Ties sport records to the `sport` resource; its `declare` fields emit no code.
 */
import { BaseModel } from './BaseModel'

export class Sport extends BaseModel {
  static resource = 'sport'
  declare id: number
  /** A message key. */
  declare name: string
}
