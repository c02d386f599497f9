import { useSave } from './useSave'
import { MessageThread } from '@/models/MessageThread'
import { useAuthStore } from '@/store/auth'

/** Opens the user's conversation with exactly these people. If there is none, starts one, with `message` if given. */
export function useConversation() {
  const { busy, save } = useSave()

  function open(others: { id: number }[], message?: string) {
    const { user } = useAuthStore()
    if (!user) return
    let thread: MessageThread | undefined
    return save(async () => {
      const { data } = await MessageThread.query().whereIn('players_exact', [user.id, ...others.map(({ id }) => id)]).get()
      thread = data[0] ?? await new MessageThread({ players: others.map(person => ({ ...person, type: 'player' })), ...(message && { message }) }).save()
    }, { next: () => `/messages/${thread!.id}` })
  }

  return { busy, open }
}
