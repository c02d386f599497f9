import { BaseModel, type ModelClass } from './BaseModel'
import { Query } from './query'
import type { Team } from './Team'
import { User, type Person } from './User'

type Role = 'player' | 'admin' | 'freeze'

/** A record with competitors and administrators: a league, a league group or a tournament. */
export class Roster extends BaseModel {
  declare id: number

  /** Loads the current competitors. */
  async competitors() {
    const { players = [] } = await new Query(this.constructor as ModelClass<Roster & { players?: Team[] }>).include('players').find(this.id)
    return players
  }

  /** Adds members. Existing members stay. */
  admit(members: { players?: object[]; admins?: object[]; freeze?: Team[]; type?: 'team' }) {
    return new User().for(this).attach(members)
  }

  /** Removes one role from a member. Competitors are teams, administrators are users. */
  dismiss(member: Pick<Team | Person, 'id'>, role: Role) {
    return new User(member).for(this).detach(role)
  }
}
