import { BaseModel } from './BaseModel'

/** A kind of fee that is no membership. */
export class ExpenseType extends BaseModel {
  static resource = 'expense'
  declare id: number
  declare name: string
  declare price: number
}
