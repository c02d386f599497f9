import { computed, ref } from 'vue'
import { dayOf } from '@/app/dates'
import { useRecord } from '@/composables/useRecord'
import { useRights } from '@/composables/useRights'
import { CourtReservation } from '@/models/CourtReservation'

/** The number of bookings shown. If there are this many, a link leads to all of them. */
export const shownAtMost = 3

/** The signed-in user's next bookings. One of them can be expanded. */
export function useNextReservations() {
  const { user } = useRights()
  const next = useRecord(
    () => user.value?.id,
    id => CourtReservation.include('payments').where('from', dayOf()).where('player', id).limit(shownAtMost).all(),
  )

  const opened = ref<number>()
  const toggle = ({ id }: CourtReservation) => void (opened.value = opened.value === id ? undefined : id)

  return { user, next, opened, toggle, listPath: computed(() => `/player/${user.value?.id}/reservation`) }
}
