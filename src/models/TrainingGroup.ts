import { BaseModel } from './BaseModel'
import type { Team } from './Team'
import type { Person } from './User'

/** A group of the tennis school. */
export class TrainingGroup extends BaseModel {
  static resource = 'training_group'
  declare id: number
  declare name: string
  declare image: string | null
  declare trainers: Person[]
  declare players?: Team[]
  declare thread_id: number
}
