import { BaseModel } from './BaseModel'

/** A job for a member of staff. */
export class WorkOrder extends BaseModel {
  static resource = 'work_order'
  declare id: number
}
