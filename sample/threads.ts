import { moment } from './clock'
import { threads } from './tables/threads'

/**
 * Creates a conversation. With `club_id` (a competition's conversation), the club's administrators can read it too, but
 * don't see it in their list.
 */
export const openThread = (title: string, members: number[], club_id: number | null = null) =>
  threads.add({ title, members: [...new Set(members)], club_id, updated_at: moment() })

/** Updates the members of a group's or competition's conversation. */
export function setThreadMembers(threadId: number | null, members: number[]) {
  const thread = threads.get(threadId)
  if (thread) thread.members = [...new Set(members)]
}
