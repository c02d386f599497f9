import { User } from './User'

/** A trainer in the list of trainers: a user, with their offer as `trainer`. */
export class Trainer extends User {
  static resource = 'trainer'
}
