/*
 * Starts a conversation that proposes the chosen terms to another member. `offer` opens the member
 * dialog, and picking a player there hands that member and the terms to `send`, which saves a
 * thread through `useSave`. The returned `busy` comes from that same `useSave` call.
 */
import { defineAsyncComponent } from 'vue'
import { showError } from '@/composables/showError'
import { openDialog } from '@/composables/useDialog'
import { useSave } from '@/composables/useSave'
import { MessageThread } from '@/models/MessageThread'
import type { User } from '@/models/User'
import type { Term } from '@/rules/proposal'
import { useAuthStore } from '@/store/auth'

const ModalMembersAll = defineAsyncComponent(() => import('@/components/Members/ModalMembersAll.vue'))

/** Lets the user select a member, and sends them the proposal as a new conversation. */
export function useProposalOffer() {
  const auth = useAuthStore()
  const { busy, save } = useSave()

  function send(member: User, terms: Term[]) {
    // Shared by the callbacks below: the request or the `state` lookup sets it, and `next` reads
    // it when called, so the address contains the id stored last.
    let threadId: number | undefined
    return save(async () => {
      const thread = await new MessageThread({ players: [member], message: terms, type: 'terms' }).save()
      threadId = thread.id
    }, {
      failed: showError,
      async state() {
        threadId = await MessageThread.newestOf([auth.user ? auth.user.id : 0, member.id])
        return threadId
      },
      next: () => `/messages/${threadId}`,
    })
  }

  const offer = (terms: Term[]) => openDialog(ModalMembersAll, {
    title: 'Prijedlog termina',
    subtitle: 'Odaberite igrača kojem želite predložiti odabrane termine',
    isPlayer: true,
    onPlayer: (member: User) => send(member, terms),
  })

  return { busy, offer }
}
