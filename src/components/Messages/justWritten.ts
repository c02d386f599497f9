import { MessageThread } from '@/models/MessageThread'
import { useAuthStore } from '@/store/auth'

const moment = 5 * 60_000

/** The conversation that was just begun with this message and exactly these people. */
export async function threadBegunWith(message: string, players: { id: number }[]) {
  const { user } = useAuthStore()
  if (!user) return
  const threads = await MessageThread.query().whereIn('players_exact', [...new Set([user.id, ...players.map(({ id }) => id)])]).all()
  return threads.find(({ lastMessage: sent }) =>
    sent?.player.id === user.id && sent.message === message && Date.now() - Date.parse(sent.created_at) < moment)
}
