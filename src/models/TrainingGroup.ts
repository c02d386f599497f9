import { BaseModel } from './BaseModel'
import type { Team } from './Team'
import { TrainerOffer } from './TrainerOffer'
import { User, type Person } from './User'

/** A pupil's subscription. */
export interface PupilPlan {
  id: number
  name: string
  /** The pupil's own price if set, otherwise the plan's price. */
  price: number | null
  status: 'active' | 'pause'
  is_paused: 0 | 1
  /** The id of the `UserSubscription`. */
  pivot_id: number
}

export type Pupil = Team & { description?: string; active_subscription?: PupilPlan | null }

/** A group of the tennis school. */
export class TrainingGroup extends BaseModel {
  static resource = 'training_group'
  declare id: number
  declare name: string
  /** A link; on creation, send a data URL. */
  declare image: string | null
  declare trainers: Person[]
  declare players?: Pupil[]
  declare thread_id: number
  declare active_subscription?: PupilPlan | null

  addPupil(team: Team) {
    return new User().for(this).attach({ ...team })
  }

  addTrainer(user: User) {
    return new TrainerOffer().for(this).attach({ ...user })
  }

  removePupil(team: { id: number }) {
    return new User({ id: team.id }).for(this).delete()
  }

  removeTrainer(user: { id: number }) {
    return new TrainerOffer({ id: user.id }).for(this).delete()
  }
}
