import { computed } from 'vue'
import { settings } from '@/app/settings'
import { useAuthStore } from '@/store/auth'
import { useClubStore } from '@/store/club'

/**
 * The role and rights of the signed-in user in the current club. `isAdmin` and `isStaff` mean the club's own staff.
 * `isAdminOrOperator` and `isStaffOrOperator` include the operators of the whole service; the back end gives them the
 * same rights.
 *
 * `clubOf` returns the club of the shown record. If that isn't the current club, the user has no role there.
 */
export function useRights(clubOf: () => number | undefined = () => undefined) {
  const auth = useAuthStore()
  const club = useClubStore()

  const user = computed(() => auth.user || undefined)
  const isCurrentClub = computed(() => (clubOf() ?? club.id) === club.id)
  const clubMember = computed(() => user.value?.club_member[club.id])
  const memberStatus = computed(() => clubMember.value?.type ?? (user.value && club.id ? 'new' : undefined))
  const isAdmin = computed(() => isCurrentClub.value && user.value?.is_admin === true)
  const isOperator = computed(() => user.value !== undefined && settings.operatorIds.includes(user.value.id))
  const isCashier = computed(() => isCurrentClub.value && clubMember.value?.cashier === true)
  /** In the portal, `is_trainer` only means that the user is a trainer in some club. */
  const isTrainer = computed(() => isCurrentClub.value && !club.isPortal && Boolean(user.value?.is_trainer))
  const isAdminOrOperator = computed(() => isAdmin.value || isOperator.value)

  return {
    user,
    isCurrentClub,
    /** The user's record in the club's member list. */
    clubMember,
    /** "new": signed in, but not in the club's member list. undefined: not signed in, or the club hasn't loaded. */
    memberStatus,
    isMember: computed(() => memberStatus.value === 'member'),
    isAdmin,
    isCashier,
    /** May change the club's settings. */
    isAdminOrOperator,
    /** May do the club's daily business, such as bookings and payments. */
    isStaffOrOperator: computed(() => isAdmin.value || isCashier.value || isOperator.value),
    canManagePlansAndFees: computed(() => isAdminOrOperator.value || isTrainer.value),
    /** For leagues and tournaments. Some clubs let all members create them. */
    canCreateCompetitions: computed(() => isAdmin.value || club.show_competitions),
    /** Administrators and cashiers. */
    isStaff: computed(() => isAdmin.value || isCashier.value),
    isTrainer,
    isOperator,
    /** The user's wallet in this club. */
    wallet: computed(() => user.value?.wallets?.find(wallet => wallet.club_id === club.id)),
  }
}
