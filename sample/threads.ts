import { moment } from './clock'
import { threads } from './world/threads'

export const openThread = (title: string, members: number[]) =>
  threads.add({ title, members: [...new Set(members)], updated_at: moment() })

/** A group's or competition's thread has the members that its owner has. */
export function followMembers(threadId: number | null, members: number[]) {
  const thread = threads.get(threadId)
  if (thread) thread.members = [...new Set(members)]
}
