import { BaseModel } from './BaseModel'

/** One weekly rule of a court's hours and their price, kept below its court. */
export class WorkingHours extends BaseModel {
  static resource = 'working_hours'
  declare id: number
  /** "0 8-22 * * 1,2" */
  declare cron: string
  declare price: number
  /** null: the price for everybody else. */
  declare membership_id: number | null
  /** Set where the rule only puts hours under a category; all others are opening hours. */
  declare category_id?: number | null
}
