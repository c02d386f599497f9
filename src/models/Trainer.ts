import { User } from './User'

/** A trainer in the directory: the user, with what he offers as `trainer`. */
export class Trainer extends User {
  static resource = 'trainer'
}
