import { computed } from 'vue'
import type { Member } from './useMember'
import { t } from '@/app/i18n'
import { confirmAction } from '@/composables/confirmAction'
import { toast } from '@/composables/toast'
import { useChanges } from '@/composables/useChanges'
import { loadingIndicator } from '@/composables/usePageLoading'
import { useRemoval } from '@/composables/useRemoval'
import { useSignOut } from '@/composables/useSignOut'
import { updateClubMembers } from '@/models/ClubMemberUpdate'
import type { MembershipType } from '@/models/MembershipType'
import { TrainerOffer } from '@/models/TrainerOffer'
import { User } from '@/models/User'
import { UserMembership } from '@/models/UserMembership'
import { useAuthStore } from '@/store/auth'

const tryAgain = 'Došlo je do greške, pokušajte ponovno'

/** What changes a member: his standing, his roles, his kind of membership, his account. One change at a time. */
export function useMemberTools({ player, entry, isMe, isBlocked, links }: Member) {
  const auth = useAuthStore()
  const signOut = useSignOut()

  /** The own rights may be among what changed. */
  const reload = async () => void await Promise.all([player.reload(), links.reload(), isMe.value && auth.refreshUser().catch(() => undefined)])
  const { busy, running: working, change } = useChanges({ reload })
  const removal = useRemoval({
    ...isMe.value
      ? { question: 'brisanjeProfila', consequence: 'Nakon potvrde više nećete imati profil', next: signOut }
      : { question: 'trajnoObriiKorisnika', consequence: 'Nakon brisanja korisnika svi podaci će biti obrisani', next: '/player' },
    success: 'Uspješno ste obrisali profil',
    failure: tryAgain,
  })

  function setStanding(control: string, list: 'member' | 'blocked' | 'cashier') {
    const lists = { member: [], applicant: [], blocked: [], cashier: [], [list]: [player.record!] }
    return change(control, () => updateClubMembers(lists), {
      done: 'Izmjene su spremljene', failed: tryAgain, state: async () => `${entry.value?.type} ${entry.value?.cashier}`,
    })
  }

  async function switchAdministrator() {
    // Who gives up the own role can't take it back.
    if (isMe.value && !await confirmAction({ title: 'Ukloni kao administratora', subtitle: 'Jeste li sigurni?' })) return
    await change('admin', () => new User({ id: player.record!.id, update_admin: true }).save(), {
      done: 'Podaci su uspješno osvježeni', state: async () => player.record?.is_admin,
    })
  }

  function switchTrainer() {
    const { id, is_trainer, display_name } = player.record!
    return change('trainer', () => (is_trainer ? new TrainerOffer({ id: is_trainer }).delete() : new TrainerOffer({ user_id: id }).save()), {
      next() {
        if (is_trainer) toast.danger(`${display_name} ${t('nije više trener')}`)
        else toast.success(`${display_name} ${t('je postavljen kao trener')}`)
      },
      state: async () => Boolean(player.record?.is_trainer),
    })
  }

  const heldType = computed(() => links.record?.[0]?.membership_id)

  /** A player holds one kind of membership: another takes its place, the same again takes it away. */
  function chooseMembership(type: MembershipType) {
    const [held] = links.record ?? []
    const wanted = held?.membership_id === type.id ? undefined : type.id
    return change('membership', () => replaceLink(held, wanted ? type : undefined), {
      done: 'Uspješno ste promijenili članstvo',
      failed: () => toast.danger(held && !heldType.value ? 'dosadanjiTipLanstvaJeUklonjenAliNoviNijeSpremljenO' : 'Došlo je do greške. Pokušajte ponovno.'),
      state: async () => heldType.value === wanted,
    })
  }

  async function replaceLink(held: UserMembership | undefined, type: MembershipType | undefined) {
    if (held) await held.for(player.record!).delete()
    if (type) await new UserMembership({ membership: type }).for(player.record!).save()
  }

  async function removeFromClub() {
    if (!await confirmAction({ title: 'uklanjanjeKorisnikaIzKluba', subtitle: 'Nakon potvrde korisnik neće biti više član kluba' })) return
    loadingIndicator.start()
    await change('remove', () => updateClubMembers({ delete: [player.record!] }), {
      done: 'Uspješno ste se uklonili korisnika iz kluba', failed: tryAgain, next: '/player',
    })
    loadingIndicator.finish()
  }

  return {
    busy,
    working,
    confirm: () => setStanding('confirm', 'member'),
    switchBlock: () => setStanding('block', isBlocked.value ? 'member' : 'blocked'),
    switchCashier: () => setStanding('cashier', 'cashier'),
    switchAdministrator,
    switchTrainer,
    chooseMembership,
    heldType,
    removeFromClub,
    isDeleting: removal.busy,
    deleteAccount: () => removal.remove(player.record!),
  }
}

export type MemberTools = ReturnType<typeof useMemberTools>
