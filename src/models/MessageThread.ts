import { BaseModel } from './BaseModel'
import type { Message } from './Message'
import type { Person } from './User'

/** A conversation of two or more members. */
export class MessageThread extends BaseModel {
  static resource = 'thread'
  declare id: number
  /** Its members, the signed-in user among them; a new thread may name the others alone. */
  declare players: (Person & { name: string; range: string; rating: number })[]
  declare title: string
  declare lastMessage: Message | null
  declare updated_at: string

  /** The id of the newest conversation between exactly these people; 0: none. */
  static async newestOf(people: readonly number[]) {
    const threads = await MessageThread.query().whereIn('players_exact', [...new Set(people)]).all()
    return Math.max(0, ...threads.map(({ id }) => id))
  }
}
