import { computed, ref } from 'vue'
import { dayOf } from '@/app/dates'
import { useRecord } from '@/composables/useRecord'
import { useRights } from '@/composables/useRights'
import { CourtReservation } from '@/models/CourtReservation'

/** How many of the next bookings are shown; who may have more is led to all of them. */
export const shownAtMost = 3

/** The signed-in user's next bookings, one of which may be opened. */
export function useNextReservations() {
  const { user } = useRights()
  const next = useRecord(
    () => user.value?.id,
    id => CourtReservation.include('payments').where('from', dayOf()).where('player', id).limit(shownAtMost).all(),
  )

  const opened = ref<number>()
  const toggle = ({ id }: CourtReservation) => void (opened.value = opened.value === id ? undefined : id)

  return { user, next, opened, toggle, all: computed(() => `/player/${user.value?.id}/reservation`) }
}
