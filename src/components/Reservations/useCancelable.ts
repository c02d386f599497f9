import { computed } from 'vue'
import { useNow } from '@/composables/useNow'
import { useRights } from '@/composables/useRights'
import type { CourtReservation } from '@/models/CourtReservation'
import { isCancelable } from '@/rules/cancelling'
import { useClubStore } from '@/store/club'

/** Checks whether the user can still cancel a booking. */
export function useCancelable() {
  const club = useClubStore()
  const { user, isAdmin, isStaff, isTrainer } = useRights()
  const now = useNow()
  const membership = computed(() => user.value?.membership)
  const isTrainerOrStaff = computed(() => isTrainer.value || isStaff.value)

  const mayBeCancelled = (booking: CourtReservation) => isCancelable(booking, {
    isAdmin: isAdmin.value,
    isTrainerOrStaff: isTrainerOrStaff.value,
    isPortal: club.isPortal,
    membership: membership.value,
    hasMemberships: club.memberships.length > 0,
  }, now.value)

  /** The deadline in hours before the start. Undefined for trainings that the user can never cancel. */
  const hoursBefore = ({ type }: CourtReservation) =>
    (type === 'school_group' && !isTrainerOrStaff.value ? undefined : membership.value?.reservation_cancelable)

  return { mayBeCancelled, hoursBefore }
}
