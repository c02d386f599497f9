/*
 * Keeps three totals for the signed-in user up to date. A change of user or club starts three
 * independent requests, and callers can repeat them with `load`.
 */
import { shallowReactive, watch } from 'vue'
import { dayOf } from '@/app/dates'
import { useRights } from '@/composables/useRights'
import { CourtReservation } from '@/models/CourtReservation'
import type { BaseModel } from '@/models/BaseModel'
import type { Query } from '@/models/query'
import { ShopOrder } from '@/models/ShopOrder'
import { WorkOrder } from '@/models/WorkOrder'
import { useClubStore } from '@/store/club'

/** The numbers of the user's bookings, orders and work orders in the current club. After a failed request, the old number stays. */
export function useMyCounts() {
  const { user } = useRights()
  const club = useClubStore()
  const counts = shallowReactive({ reservations: 0, orders: 0, workOrders: 0 })

  async function count(name: keyof typeof counts, query: Query<BaseModel>) {
    const clubId = club.id
    // The total comes with the response's `meta`, so one row is enough.
    const response = await query.limit(1).get().catch(() => undefined)
    // The club may have changed during the request; a late answer for the previous club must not
    // overwrite the new number.
    if (response && clubId === club.id) counts[name] = response.meta.total
  }

  function load() {
    // Without a user or club nothing is requested, and the numbers stay as they are.
    if (!user.value || !club.id) return
    const { id } = user.value
    count('reservations', CourtReservation.where('player', id).where('from', dayOf()))
    count('orders', ShopOrder.where('club', club.id).where('buyer', id))
    count('workOrders', WorkOrder.where('club', club.id).where('assignee', id))
  }

  // Watches the ids, so a new user object with the same id causes no requests.
  watch([() => user.value?.id, () => club.id], load, { immediate: true })
  return { counts, load }
}

export type MyCounts = ReturnType<typeof useMyCounts>['counts']
