import { PlayingCourt } from './PlayingCourt'

/** A court of any club with free slots between two hours of a day. */
export class FreeCourt extends PlayingCourt {
  static override resource = 'court/free'
  declare club: NonNullable<PlayingCourt['club']>
}
