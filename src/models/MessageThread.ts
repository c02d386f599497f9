import { BaseModel } from './BaseModel'
import type { Message } from './Message'
import type { Person } from './User'

/** A conversation of two or more members. */
export class MessageThread extends BaseModel {
  static resource = 'thread'
  declare id: number
  /** All members, including the signed-in user. To create a thread, the other members are enough. */
  declare players: (Person & { name: string; range: string; rating: number })[]
  declare title: string
  declare lastMessage: Message | null
  declare updated_at: string

  /** The id of the newest thread with exactly these members; 0: none. */
  static async newestOf(userIds: readonly number[]) {
    const threads = await MessageThread.query().whereIn('players_exact', [...new Set(userIds)]).all()
    return Math.max(0, ...threads.map(({ id }) => id))
  }
}
