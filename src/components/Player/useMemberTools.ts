/*
 * Changes a member's status, roles, membership type and place in the club, and deletes the
 * account. All but the deletion go through one `change`, which is given `reload` so that the
 * player and the memberships can be loaded anew. Before a role or membership request the stored
 * state is read again, because the record on the screen may be out of date. Account deletion has
 * its own busy flag.
 */
import { computed } from 'vue'
import { useAccountRemoval } from './useAccountRemoval'
import type { Member } from './useMember'
import { t } from '@/app/i18n'
import { useLeavingPupils } from '@/components/School/useLeavingPupils'
import { confirmAction } from '@/composables/confirmAction'
import { showError, showErrorOr } from '@/composables/showError'
import { toast } from '@/composables/toast'
import { useChanges } from '@/composables/useChanges'
import { loadingIndicator } from '@/composables/usePageLoading'
import type { SaveOptions } from '@/composables/useSave'
import { updateClubMembers } from '@/models/ClubMemberUpdate'
import type { MembershipType } from '@/models/MembershipType'
import { TrainerOffer } from '@/models/TrainerOffer'
import { User } from '@/models/User'
import { UserMembership } from '@/models/UserMembership'
import { useAuthStore } from '@/store/auth'
import { useClubStore } from '@/store/club'

const tryAgain = 'Došlo je do greške, pokušajte ponovno'

/** Actions for a member: status, roles, membership type and account. One change at a time. */
export function useMemberTools({ player, isMe, isBlocked, memberships, findMemberships }: Member) {
  const auth = useAuthStore()
  const club = useClubStore()

  /** Also reloads the signed-in user if they changed themselves. */
  const reload = async () => void await Promise.all([
    player.reload(),
    memberships.reload(),
    isMe.value && auth.refreshUser().catch(() => undefined),
  ])
  const { busy, running: working, change } = useChanges({ reload })
  const { confirmRemoval } = useLeavingPupils()
  // `isMe` is read once here, so the signed-in user must be known by now. Otherwise the user's own
  // account would be treated as another member's.
  const removal = useAccountRemoval(isMe.value)

  /** Loads the current state, because colleagues may have changed it. */
  const stored = () => User.find(player.record!.id)

  // Sends every list, empty except the named one: for 'blocked' that is member [], applicant [],
  // blocked [player], cashier []. The computed key must come last to replace its empty list.
  const updateAs = (name: 'member' | 'blocked' | 'cashier') =>
    updateClubMembers({ member: [], applicant: [], blocked: [], cashier: [], [name]: [player.record!] })

  const setStatus = (control: string, name: 'member' | 'blocked') => change(control, () => updateAs(name), {
    done: 'Izmjene su spremljene', failed: showErrorOr(tryAgain), state: async () => (await stored()).club_member[club.id]?.type,
  })

  /** The back end can only toggle a role. Skips the request if a colleague has already changed it. Asks `question` first. */
  async function switchRole(
    control: string,
    hasRole: (member: User) => boolean,
    toggle: (member: User) => Promise<unknown>,
    options: SaveOptions,
    question?: Parameters<typeof confirmAction>[0],
  ) {
    // The role as displayed, read before the question, so a colleague's change while the dialog is
    // open is noticed too. Example: the screen shows no role, a colleague grants it, the stored
    // member has it; true differs from false, so no toggle is sent that would take it away again.
    const hadRole = hasRole(player.record!)
    if (question && !await confirmAction(question)) return
    await change(control, async () => {
      const member = await stored()
      // `toggle` gets the freshly loaded member, not the displayed one. The trainer switch needs
      // this, as it deletes by the id found there.
      if (hasRole(member) === hadRole) await toggle(member)
    }, { ...options, state: async () => hasRole(await stored()) })
  }

  function switchAdministrator() {
    // Administrators who give up their own role can't restore it.
    const question = isMe.value ? { title: 'Ukloni kao administratora', subtitle: 'Jeste li sigurni?' } : undefined
    // The same body grants and withdraws the role, since the request only toggles it.
    return switchRole('admin', member => member.is_admin, ({ id }) => new User({ id, update_admin: true }).save(), {
      done: 'Podaci su uspješno osvježeni', failed: showError,
    }, question)
  }

  function switchTrainer() {
    // Both are kept from before the change, because `next` chooses its message by the old role and
    // a reloaded record would hold the new one.
    const { is_trainer: wasTrainer, display_name } = player.record!
    // The trainer's price and description are deleted with the role.
    const question = wasTrainer ? { title: 'Ukloni kao trenera', subtitle: display_name } : undefined
    // `is_trainer` is the id of the trainer's offer, not just a flag: with an id that offer is
    // deleted, without one a new offer is saved.
    const toggle = ({ id, is_trainer }: User) => (is_trainer
      ? new TrainerOffer({ id: is_trainer }).delete()
      : new TrainerOffer({ user_id: id }).save())
    return switchRole('trainer', ({ is_trainer }) => Boolean(is_trainer), toggle, {
      next() {
        if (wasTrainer) toast.danger(`${display_name} ${t('nije više trener')}`)
        else toast.success(`${display_name} ${t('je postavljen kao trener')}`)
      },
    }, question)
  }

  // Undefined while the memberships are loading and when the player has none.
  const heldType = computed(() => memberships.record?.[0]?.membership_id)

  /** Replaces the player's membership type. Selecting the current type removes it. */
  function chooseMembership(type: MembershipType) {
    const oldType = heldType.value
    // With type 3 held, choosing 3 gives undefined, so the membership is only deleted; choosing 5
    // deletes it and then saves 5.
    const newType = oldType === type.id ? undefined : type.id
    const findMembership = async () => (await findMemberships())[0]
    return change('membership', async () => {
      // Loaded again to delete the membership that exists now. If it already has the wanted type,
      // or none is wanted and none exists, nothing is sent.
      const membership = await findMembership()
      if (membership?.membership_id === newType) return
      if (membership) await membership.for(player.record!).delete()
      if (newType) await new UserMembership({ membership: type }).for(player.record!).save()
    }, {
      done: 'Uspješno ste promijenili članstvo',
      // The old type is deleted before the new one is saved, so a failure in between leaves the
      // player with neither. `heldType` shows this once the memberships are reloaded, while
      // `oldType` keeps the earlier value.
      failed: () => toast.danger(oldType && !heldType.value ? 'dosadanjiTipLanstvaJeUklonjenAliNoviNijeSpremljenO' : 'Došlo je do greške. Pokušajte ponovno.'),
      // For a removal `newType` is undefined, so this is true when no membership is left.
      state: async () => (await findMembership())?.membership_id === newType,
    })
  }

  async function removeFromClub() {
    const { id, display_name } = player.record!
    const subtitle = `${display_name}. ${t('Nakon potvrde korisnik neće biti više član kluba')}`
    if (!await confirmRemoval([id], { title: 'uklanjanjeKorisnikaIzKluba', subtitle })) return
    // Started only after the confirmation, so that the return above leaves no indicator running.
    loadingIndicator.start()
    await change('remove', () => updateClubMembers({ delete: [player.record!] }), {
      done: 'Uspješno ste se uklonili korisnika iz kluba', failed: showErrorOr(tryAgain), next: '/player',
    })
    loadingIndicator.finish()
  }

  return {
    busy,
    working,
    confirm: () => setStatus('confirm', 'member'),
    // Unblocking makes the player a member, whatever their type was before the block.
    switchBlock: () => setStatus('block', isBlocked.value ? 'member' : 'blocked'),
    switchCashier: () => switchRole('cashier', member => Boolean(member.club_member[club.id]?.cashier), () => updateAs('cashier'), { done: 'Izmjene su spremljene', failed: tryAgain }),
    switchAdministrator,
    switchTrainer,
    chooseMembership,
    heldType,
    removeFromClub,
    isDeleting: removal.busy,
    // Doesn't go through `change`, so `busy` doesn't cover it; `isDeleting` does.
    deleteAccount: () => removal.remove(player.record!.id),
  }
}

export type MemberTools = ReturnType<typeof useMemberTools>
