import { BaseModel } from './BaseModel'

/** A weekly rule for hours of a court and their price. Its path is below the court. */
export class WorkingHours extends BaseModel {
  static resource = 'working_hours'
  declare id: number
  /** "0 8-22 * * 1,2" */
  declare cron: string
  declare price: number
  /** null: the price for all other users. */
  declare membership_id: number | null
  /** If set, the rule only assigns hours to a category. Rules without it are opening hours. */
  declare category_id?: number | null
}
