import { Message } from '@/models/Message'
import { MessageThread } from '@/models/MessageThread'
import { useAuthStore } from '@/store/auth'

const moment = 5 * 60_000

/** Whether this is the message that was just sent: from the same hand, with the same content, a moment ago. */
function isJustWritten(sent: Message | null, { message, type = '' }: { message: unknown; type?: string }) {
  const { user } = useAuthStore()
  return Boolean(sent && user && sent.player.id === user.id && sent.multimedia_type === type)
    && JSON.stringify(sent!.message) === JSON.stringify(message) && Date.now() - Date.parse(sent!.created_at) < moment
}

/** Messages whose sending is known to have worked: the same words may follow again. */
const settled = new Set<number>()

export const settle = ({ id }: Message) => void settled.add(id)

/** The newest messages of a thread hold this one, whose answer got lost. */
export async function isInThread(threadId: number, content: { message: unknown; type?: string }) {
  const newest = await new MessageThread({ id: threadId }).related(Message).page(1).get()
  const found = newest.data.find(message => !settled.has(message.id) && isJustWritten(message, content))
  if (found) settle(found)
  return Boolean(found)
}

/** The conversation that was just begun with this message, with exactly these people where they are named. */
export async function threadBegunWith(message: string, players: { id: number }[] = []) {
  const { user } = useAuthStore()
  const threads = MessageThread.query()
  if (players.length && user) threads.whereIn('players_exact', [...new Set([user.id, ...players.map(({ id }) => id)])])
  return (await threads.all()).find(thread => isJustWritten(thread.lastMessage, { message }))
}
