import { BaseModel } from './BaseModel'

/** A category for hours in a court's week. */
export class HoursCategory extends BaseModel {
  static resource = 'hours_category'
  declare id: number
  declare name: string
  declare description: string
  /** "#rrggbb" */
  declare color: string
  /** 1: bookings in these hours count as paid. */
  declare is_paid: 0 | 1
  /** 1: the club's most popular hours. All such categories have the same name. */
  declare is_attractive: 0 | 1
  /** The type of group that may book these hours, such as a league or a membership; "": all members. */
  declare type: string
  /** The id and name of that league, membership or other group. */
  declare selected_type: object
  declare club_id: number
}
