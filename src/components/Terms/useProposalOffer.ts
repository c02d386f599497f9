import { defineAsyncComponent } from 'vue'
import { openDialog } from '@/composables/useDialog'
import { useSave } from '@/composables/useSave'
import { MessageThread } from '@/models/MessageThread'
import type { User } from '@/models/User'
import { router } from '@/router'
import { localePath } from '@/router/locale'
import type { Term } from '@/rules/proposal'

const ModalMembersAll = defineAsyncComponent(() => import('@/components/Members/ModalMembersAll.vue'))

/** Sends a proposal to a member who is chosen then, as a new conversation. */
export function useProposalOffer() {
  const { busy, save } = useSave()

  const send = (member: User, terms: Term[]) => save(async () => {
    const thread = await new MessageThread({ players: [member], message: terms, type: 'terms' }).save()
    await router.push(localePath(`/messages/${thread.id}`))
  })

  const offer = (terms: Term[]) => openDialog(ModalMembersAll, {
    title: 'Prijedlog termina',
    subtitle: 'Odaberite igrača kojem želite predložiti odabrane termine',
    isPlayer: true,
    onPlayer: (member: User) => send(member, terms),
  })

  return { busy, offer }
}
