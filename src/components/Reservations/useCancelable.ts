import { computed } from 'vue'
import { useNow } from '@/composables/useNow'
import { useRights } from '@/composables/useRights'
import type { CourtReservation } from '@/models/CourtReservation'
import { isCancelable } from '@/rules/cancelling'
import { useClubStore } from '@/store/club'

/** Checks whether users can still cancel a booking. `hoursBefore` is the deadline in hours before its start. */
export function useCancelable() {
  const club = useClubStore()
  const { user, isAdmin, isStaff, isTrainer } = useRights()
  const now = useNow()
  const membership = computed(() => user.value?.membership)

  const mayBeCancelled = (booking: CourtReservation) => isCancelable(booking, {
    isAdmin: isAdmin.value,
    isTrainerOrStaff: isTrainer.value || isStaff.value,
    isPortal: club.isPortal,
    membership: membership.value,
    hasMemberships: club.memberships.length > 0,
  }, now.value)

  return { mayBeCancelled, hoursBefore: computed(() => membership.value?.reservation_cancelable) }
}
