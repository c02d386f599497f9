import { BaseModel } from './BaseModel'

/** A pupil who came to a training. It is sent with the whole `school_group`, `reservation` and `user`. */
export class Attendance extends BaseModel {
  static resource = 'attendance'
  declare id: number
  declare user_id: number
  declare reservation_id: number
}
