import { computed, defineAsyncComponent, inject, provide, shallowRef, type Component, type ComputedRef, type InjectionKey, type Ref } from 'vue'
import { usePane } from './usePane'
import { cancelBooking } from '@/composables/confirmCancelling'
import { showError } from '@/composables/showError'
import { useChanges } from '@/composables/useChanges'
import type { CourtDays } from '@/composables/useCourtDays'
import { openDialog } from '@/composables/useDialog'
import { useNow } from '@/composables/useNow'
import { useRights } from '@/composables/useRights'
import { CourtReservation } from '@/models/CourtReservation'
import type { PlayingCourt, ReservationSlot } from '@/models/PlayingCourt'
import type { SlotAction, Viewer } from '@/rules/slotActions'
import { useClubStore } from '@/store/club'

const BookingDialog = defineAsyncComponent(() => import('@/components/Court/booking/ModalCourtReservation.vue'))
const UserPayment = defineAsyncComponent(() => import('@/components/Payment/CourtUserPaymentModal.vue'))

/** Shared by all slots of the displayed day: the viewer, the time and the buttons' actions. */
export interface CourtDayView {
  viewer: ComputedRef<Viewer>
  date: ComputedRef<Date>
  now: Readonly<Ref<Date>>
  showsStaffButtons: ComputedRef<boolean>
  /** Marks bookings that members made themselves. */
  marksBooker: ComputedRef<boolean>
  /** The id of the booking that is being cancelled. */
  running: Readonly<Ref<string>>
  /** A booking is being changed. */
  busy: Readonly<Ref<boolean>>
  /** Opens the booking dialog, scrolled to the tapped slot. */
  book: (court: PlayingCourt, tapped?: number) => void
  run: (action: SlotAction, slot: ReservationSlot) => void
  /** The player who is being removed from a booking, hidden before the back end confirms it. */
  removedPlayer: Readonly<Ref<{ booking: number; player: number } | undefined>>
  removePlayer: (slot: ReservationSlot, playerId: number) => void
}

const key: InjectionKey<CourtDayView> = Symbol('court day')
export const useCourtDayView = () => inject(key)!

/** Provides the actions of a day's slots, and the pane that some of them open instead of the day. */
export function provideCourtDayView(steps: { date: Date }, days: CourtDays, options: {
  showsStaffButtons?: () => boolean
  marksBooker?: () => boolean
  addPlayer: { dialog: Component; title?: string; subtitle?: string }
  /** How far above the booking the day is scrolled after the pane has closed, as a time code: 150 is an hour and a half. */
  lead?: (booking: ReservationSlot) => number
}) {
  const club = useClubStore()
  const { user, isCurrentClub, isAdmin, isStaff, isTrainer } = useRights(() => days.courts[0]?.club_id)
  const { busy, running, change } = useChanges(days)

  const removedPlayer = shallowRef<{ booking: number; player: number }>()

  async function book(court: PlayingCourt, tapped?: number) {
    await openDialog(BookingDialog, {
      court,
      reservations: court.parsed_reservations,
      reservationDate: steps.date,
      tapped,
      reload: days.reload,
    })
    days.reload()
  }

  async function removePlayer({ id }: ReservationSlot, player: number) {
    if (busy.value) return
    removedPlayer.value = { booking: id, player }
    // The other players move up. Stays busy for 1.5 seconds, so that a second tap doesn't remove one of them.
    const pause = new Promise(done => setTimeout(done, 1500))
    await change('player', () => CourtReservation.changePlayers(id, sides => sides.flatMap(side => side.players).filter(other => other.id !== player)), {
      done: 'Uspješno ste uklonili igrača s rezervacije terena', failed: showError, next: () => pause,
    })
    removedPlayer.value = undefined
  }

  const { pane, openPane, closePane } = usePane({
    closed: () => {
      // A payment has reloaded the day already.
      if (!days.loading) days.reload()
    },
    lead: options.lead,
  })

  function run(action: SlotAction, slot: ReservationSlot) {
    const { dialog, ...texts } = options.addPlayer
    if (action === 'add') openDialog(dialog, { ...texts, reservation: slot, onUpdate: days.reload })
    else if (action === 'cancel') cancelBooking(change, String(slot.id), slot.id, 'ukloniRezervaciju')
    else if (action === 'pay') openDialog(UserPayment, { term: slot, onUpdate: days.reload })
    else openPane(action === 'block' ? 'block' : 'charge', slot)
  }

  const view: CourtDayView = {
    viewer: computed(() => ({
      id: user.value?.id,
      isAdmin: isAdmin.value,
      isStaff: isStaff.value,
      isTrainer: isCurrentClub.value ? isTrainer.value : undefined,
      membership: isCurrentClub.value ? user.value?.membership : undefined,
      seesNames: isCurrentClub.value ? isStaff.value || club.hide_personal_data : 'own',
    })),
    date: computed(() => steps.date),
    now: useNow(),
    showsStaffButtons: computed(options.showsStaffButtons ?? (() => true)),
    marksBooker: computed(options.marksBooker ?? (() => false)),
    running,
    busy,
    book,
    run,
    removedPlayer,
    removePlayer,
  }
  provide(key, view)
  return { ...view, pane, closePane }
}
