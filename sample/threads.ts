import { moment } from './clock'
import { threads } from './tables/threads'

/** One of a club's competitions is open to the club's administrators too, and stays out of their own list. */
export const openThread = (title: string, members: number[], club_id: number | null = null) =>
  threads.add({ title, members: [...new Set(members)], club_id, updated_at: moment() })

/** A group's or competition's thread has the members that its owner has. */
export function setThreadMembers(threadId: number | null, members: number[]) {
  const thread = threads.get(threadId)
  if (thread) thread.members = [...new Set(members)]
}
