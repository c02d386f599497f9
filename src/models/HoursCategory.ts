import { BaseModel } from './BaseModel'

/** A kind of hours in a court's week. */
export class HoursCategory extends BaseModel {
  static resource = 'hours_category'
  declare id: number
  declare name: string
  declare description: string
  /** "#rrggbb" */
  declare color: string
  /** Bookings in these hours count as paid. */
  declare is_paid: 0 | 1
  /** The club's most wanted hours; they all bear the same name. */
  declare is_attractive: 0 | 1
  /** The group whose members may book, "" for everybody. */
  declare type: string
  /** Which league, membership or the like that is: its id and name. */
  declare selected_type: object
  declare club_id: number
}
