/*
 * Connects the slots of a shown court day with the actions behind their buttons. The component
 * that shows the day calls `provideCourtDayView`, and slots below it read the shared view through
 * `useCourtDayView`. A slot passes its action to `run`, which opens a dialog, cancels the booking
 * or swaps the day for a payment pane. Bookings aren't changed locally: the functions here call
 * `days.reload` or hand it to a dialog, so that the slots show what the back end has stored.
 */
import { computed, defineAsyncComponent, inject, nextTick, provide, ref, shallowRef, type Component, type ComputedRef, type InjectionKey, type Ref } from 'vue'
import { confirmAction } from './confirmAction'
import { toast } from './toast'
import type { CourtDays } from './useCourtDays'
import { openDialog, useWayBack } from './useDialog'
import { useNow } from './useNow'
import { useRights } from './useRights'
import { useSave } from './useSave'
import { reasonOf } from '@/app/http'
import { CourtReservation } from '@/models/CourtReservation'
import type { PlayingCourt, ReservationSlot } from '@/models/PlayingCourt'
import type { SlotAction, Viewer } from '@/rules/slotActions'
import { useClubStore } from '@/store/club'

const BookingDialog = defineAsyncComponent(() => import('@/components/Court/ModalCourtReservation.vue'))
const UserPayment = defineAsyncComponent(() => import('@/components/Payment/CourtUserPaymentModal.vue'))
const panes = {
  charge: defineAsyncComponent(() => import('@/components/Payment/CourtPaymentTerm.vue')),
  block: defineAsyncComponent(() => import('@/components/Payment/CourtPaymentBlock.vue')),
}

/** What every slot of a shown day shares: who looks at it, when, and what the buttons do. */
export interface CourtDayView {
  viewer: ComputedRef<Viewer>
  date: ComputedRef<Date>
  now: Readonly<Ref<Date>>
  showsStaffButtons: ComputedRef<boolean>
  /** Marks bookings that members made by themselves. */
  marksBooker: ComputedRef<boolean>
  /** The booking that is being cancelled. */
  cancelling: Readonly<Ref<number>>
  /** A booking is being changed. */
  busy: Readonly<Ref<boolean>>
  /** Opens the booking dialog, at a slot that was tapped. */
  book: (court: PlayingCourt, tapped?: number) => void
  run: (action: SlotAction, slot: ReservationSlot) => void
  removePlayer: (slot: ReservationSlot, index: number) => void
}

const key: InjectionKey<CourtDayView> = Symbol('court day')
/**
 * Needs an ancestor component that has called `provideCourtDayView`. Without one, `inject` returns
 * undefined, which the `!` hides from the type checker.
 */
export const useCourtDayView = () => inject(key)!

/** Gives the slots of a day their buttons, and holds the pane that one of them may open in the day's place. */
export function provideCourtDayView(steps: { date: Date }, days: CourtDays, options: {
  /**
   * True if left out.
   */
  showsStaffButtons?: () => boolean
  /**
   * False if left out.
   */
  marksBooker?: () => boolean
  addPlayer: { dialog: Component; title?: string; subtitle?: string }
  /** How far above a booking the day opens after its pane, as a time code. */
  lead?: (booking: ReservationSlot) => number
}) {
  const club = useClubStore()
  const { user, isAdmin, isStaff, isTrainer } = useRights()
  // Cancelling a booking and removing a player share this `busy`; what happens inside the dialogs
  // doesn't affect it.
  const { busy, save } = useSave()

  const cancelling = ref(0)
  const pane = shallowRef<{ view: Component; term: ReservationSlot }>()
  // The scroll position to return to when the pane closes. Nothing renders it, so it needn't be
  // reactive.
  let place = 0

  async function book(court: PlayingCourt, tapped?: number) {
    // Continues when the dialog closes, and then reloads whether or not something was booked.
    await openDialog(BookingDialog, { court, reservations: court.parsed_reservations, reservationDate: steps.date, tapped })
    days.reload()
  }

  const tellReason = (error: unknown) => toast.danger(reasonOf(error, 'Došlo je do greške. Pokušajte ponovno.'))

  async function cancel({ id }: ReservationSlot) {
    if (!await confirmAction({ title: 'ukloniRezervaciju', subtitle: 'Jeste li sigurni?' })) return
    // Keeps the booking's id until the reload is over, not just the deletion, so the slot counts
    // as being cancelled for as long as the old data is shown. 0 means none.
    cancelling.value = id
    if (await save(() => new CourtReservation({ id }).delete(), tellReason)) {
      toast.success('Uspješno ste otkazali rezervaciju')
      await days.reload()
    }
    cancelling.value = 0
  }

  async function removePlayer(slot: ReservationSlot, index: number) {
    // Makes a new list and leaves the slot as it is, so a failed save changes nothing on the
    // screen. Index 1 of players A, B, C leaves A, C.
    const players = slot.players.filter((_, i) => i !== index)
    if (!await save(() => new CourtReservation({ ...slot, players }).save())) return
    toast.success('Uspješno ste uklonili igrača s rezervacije terena')
    days.reload()
  }

  function openPane(view: Component, term: ReservationSlot) {
    place = window.scrollY
    pane.value = { view, term }
    window.scrollTo({ top: 0 })
  }

  async function closePane() {
    // Must be read before the pane is cleared: the booking is needed below to find its place in
    // the day.
    const { term } = pane.value!
    pane.value = undefined
    // A payment has asked for the day already.
    if (!days.loading) days.reload()
    // The day has to be back in the DOM first, or the page may be too short to scroll to `place`.
    await nextTick()
    window.scrollTo({ top: place })
    // With a `start_time` of 900 and a lead of 100, the day scrolls to the element of time 800 in
    // the booking's column. If the booking or that time isn't in the day any more, the optional
    // chaining leaves the page at `place`.
    const above = (term.start_time ?? term.time) - (options.lead?.(term) ?? 0)
    setTimeout(() => {
      const column = document.querySelector(`[data-booking="${term.id}"]`)?.parentElement
      column?.querySelector(`[data-time="${above}"]`)?.scrollIntoView({ behavior: 'smooth' })
    }, 200)
  }

  useWayBack(() => {
    if (!pane.value) return false
    closePane()
    return true
  })

  function run(action: SlotAction, slot: ReservationSlot) {
    // The title and subtitle go to the dialog as props, next to the slot.
    const { dialog, ...texts } = options.addPlayer
    if (action === 'add') openDialog(dialog, { ...texts, reservation: slot, onUpdate: days.reload })
    else if (action === 'cancel') cancel(slot)
    else if (action === 'pay') openDialog(UserPayment, { term: slot, onUpdate: days.reload })
    else openPane(panes[action === 'block' ? 'block' : 'charge'], slot)
  }

  const view: CourtDayView = {
    viewer: computed(() => ({
      id: user.value?.id,
      isAdmin: isAdmin.value,
      isStaff: isStaff.value,
      isTrainer: isTrainer.value,
      membership: user.value?.membership,
      seesNames: isStaff.value || club.hide_personal_data,
    })),
    date: computed(() => steps.date),
    now: useNow(),
    showsStaffButtons: computed(options.showsStaffButtons ?? (() => true)),
    marksBooker: computed(options.marksBooker ?? (() => false)),
    cancelling,
    busy,
    book,
    run,
    removePlayer,
  }
  // A component can't inject what it has provided itself, so the caller gets the same view as the
  // return value, together with the pane.
  provide(key, view)
  return { ...view, pane, closePane }
}
