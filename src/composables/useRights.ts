import { computed } from 'vue'
import { settings } from '@/app/settings'
import { useAuthStore } from '@/store/auth'
import { useClubStore } from '@/store/club'

/**
 * Who the signed-in user is in the current club, and so what screens offer him. `isAdmin` and `isStaff` are the club's
 * own people; the back end also counts operators among them, as `isAdminOrOperator` and `isStaffOrOperator` do. What belongs to another
 * club, as `clubOf` may tell, gives him no role.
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
  /** In the portal `is_trainer` names an offer in any club, which gives no rights there. */
  const isTrainer = computed(() => isCurrentClub.value && !club.isPortal && Boolean(user.value?.is_trainer))
  const isAdminOrOperator = computed(() => isAdmin.value || isOperator.value)

  return {
    user,
    isCurrentClub,
    clubMember,
    /** "new" for a signed-in user whom the club does not know; undefined for a visitor, and until the club is known. */
    memberStatus,
    isMember: computed(() => memberStatus.value === 'member'),
    isAdmin,
    isCashier,
    /** Changes the club itself: its administrators, and the service's operators in every club. */
    isAdminOrOperator,
    /** Does the club's daily business: its staff, and the operators in every club. */
    isStaffOrOperator: computed(() => isAdmin.value || isCashier.value || isOperator.value),
    /** Writes plans and puts pupils on them, and records what they paid. */
    writesPlans: computed(() => isAdminOrOperator.value || isTrainer.value),
    /** Some clubs let their members make leagues and tournaments. */
    makesCompetitions: computed(() => isAdmin.value || club.show_competitions),
    /** Administrators and cashiers run the club's daily business. */
    isStaff: computed(() => isAdmin.value || isCashier.value),
    isTrainer,
    isOperator,
    /** The wallet that counts in this club. */
    wallet: computed(() => user.value?.wallets?.find(wallet => wallet.club_id === club.id)),
  }
}
