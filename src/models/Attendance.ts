import { BaseModel } from './BaseModel'

/** The record that a pupil came to a training. Requests contain the complete `school_group`, `reservation` and `user`. */
export class Attendance extends BaseModel {
  static resource = 'attendance'
  declare id: number
  declare user_id: number
  declare reservation_id: number
}
