import { MessageThread } from '@/models/MessageThread'
import { router } from '@/router'
import { localePath } from '@/router/locale'
import { useAuthStore } from '@/store/auth'

/** Opens the signed-in user's conversation with exactly these people, and starts one where there is none, with a message if one is given. */
export async function openConversation(others: { id: number }[], message?: string) {
  const { user } = useAuthStore()
  if (!user) return
  const { data: [known] } = await MessageThread.query().whereIn('players_exact', [user.id, ...others.map(({ id }) => id)]).get()
  const thread = known ?? await new MessageThread({ players: others.map(person => ({ ...person, type: 'player' })), ...(message && { message }) }).save()
  await router.push(localePath(`/messages/${thread.id}`))
}
