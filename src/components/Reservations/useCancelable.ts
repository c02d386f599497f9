import { computed } from 'vue'
import { useNow } from '@/composables/useNow'
import { useRights } from '@/composables/useRights'
import type { CourtReservation } from '@/models/CourtReservation'
import { isCancelable } from '@/rules/cancelling'
import { useClubStore } from '@/store/club'

/** Whether there is still time for the viewer to cancel a booking of his, and until when there is. */
export function useCancelable() {
  const club = useClubStore()
  const { user, isAdmin } = useRights()
  const now = useNow()
  const membership = computed(() => user.value?.membership)

  const mayBeCancelled = (booking: CourtReservation) =>
    isCancelable(booking, { isPortal: club.isPortal, isAdmin: isAdmin.value, membership: membership.value, hasMemberships: club.memberships.length > 0 }, now.value)

  return { mayBeCancelled, hoursBefore: computed(() => membership.value?.reservation_cancelable) }
}
