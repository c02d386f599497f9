import { BaseModel, type ModelClass } from './BaseModel'
import { Query } from './query'
import type { Team } from './Team'
import { User, type Person } from './User'

type Role = 'player' | 'admin' | 'freeze'

/** A record whose competitors and administrators stand below it: a league, one of its groups, a tournament. */
export class Roster extends BaseModel {
  declare id: number

  /** Its competitors as the back end has them now. */
  async competitors() {
    const { players = [] } = await new Query(this.constructor as ModelClass<Roster & { players?: Team[] }>).include('players').find(this.id)
    return players
  }

  /** Whoever is there already stays. */
  admit(members: { players?: object[]; admins?: object[]; freeze?: Team[]; type?: 'team' }) {
    return new User().for(this).attach(members)
  }

  /** Ends one role of a member: a team for competitors, a user for administrators. */
  dismiss(member: Pick<Team | Person, 'id'>, role: Role) {
    return new User(member).for(this).detach(role)
  }
}
