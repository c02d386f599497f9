import { BaseModel } from './BaseModel'

/** A type of fee other than a membership. */
export class ExpenseType extends BaseModel {
  static resource = 'expense'
  declare id: number
  declare name: string
  declare price: number
}
