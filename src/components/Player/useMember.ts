import { computed } from 'vue'
import { useRecord } from '@/composables/useRecord'
import { useRights } from '@/composables/useRights'
import { User } from '@/models/User'
import { Wallet } from '@/models/Wallet'
import { walletIn } from '@/rules/payment'
import { useClubStore } from '@/store/club'

/** A member of the current club: the account, the membership type, and the wallet if the user may see it. */
export function useMember(id: string) {
  const club = useClubStore()
  const { user, isAdmin } = useRights()

  const player = useRecord(() => id, key => User.include('memberships', 'clubs', 'wallets', 'children').params({ wins: true, stats: true }).find(key))
  const isMe = computed(() => String(user.value?.id) === id)
  const entry = computed(() => player.record?.club_member[club.id])

  const findMemberships = (clubId = club.id) => new User({ id: Number(id) }).memberships().where('club', clubId).all()
  const memberships = useRecord(() => (player.record && club.id) || undefined, findMemberships)

  const seesMoney = computed(() => isAdmin.value || isMe.value)
  const wallet = computed(() => (player.record && seesMoney.value ? walletIn(club.id, player.record) : undefined))
  const funds = useRecord(() => wallet.value?.id, key => Wallet.where('club', club.id).include('transactions').find(key))

  /** Reloads the balance after a transaction. The first transaction creates the wallet, so the player is reloaded instead. */
  const reloadFunds = () => (wallet.value ? funds.reload() : player.reload())

  return {
    player,
    isMe,
    /** Whether the user may see the balance: the player and administrators. */
    seesMoney,
    entry,
    isBlocked: computed(() => entry.value?.type === 'blocked'),
    awaitsConfirmation: computed(() => entry.value !== undefined && (entry.value.type ?? 'applicant') === 'applicant'),
    /** At most one, see `UserMembership`. */
    memberships,
    findMemberships,
    funds,
    reloadFunds,
  }
}

export type Member = ReturnType<typeof useMember>
