import dayjs from 'dayjs'
import { computed, ref, shallowRef } from 'vue'
import { dayOf, showDate } from '@/app/dates'
import { useNow } from '@/composables/useNow'
import { useRights } from '@/composables/useRights'
import { CourtReservation } from '@/models/CourtReservation'
import { PlayingCourt, type CourtDay, type ReservationSlot } from '@/models/PlayingCourt'
import type { Team } from '@/models/Team'
import * as rules from '@/rules/booking'
import { midnightOf } from '@/app/clubTime'
import { earliestFirst, findCreatedBooking, newParty, reservationBody } from '@/rules/reservationBody'
import { parseTime } from '@/rules/time'
import { useClubStore } from '@/store/club'

/** The state of a new booking, from the first selected slot to the saved record. Never deselects slots during a save. */
export function useBooking(court: PlayingCourt, date: string, reservations: CourtDay, isSaving = () => false) {
  const club = useClubStore()
  const { user, isCurrentClub, isAdmin, isStaff, isTrainer } = useRights(() => (club.isPortal ? undefined : court.club_id))
  const booker = computed<rules.Booker>(() => ({
    isAdmin: isAdmin.value,
    isStaff: isStaff.value,
    isTrainer: isTrainer.value,
    membership: isCurrentClub.value ? user.value?.membership : undefined,
  }))

  const now = useNow()
  const day = shallowRef(reservations)
  const chosen = shallowRef<ReservationSlot[]>([])
  const party = shallowRef(newParty())
  const note = ref('')
  /** null while the field is empty. */
  const repeat = ref<number | null>(0)
  const everyOtherWeek = ref(false)

  const slots = computed(() => rules.visibleSlots(day.value, midnightOf(date), isStaff.value, now.value))
  const slotsToBook = computed(() => rules.slotsToBook(chosen.value, day.value))

  const toggle = (slot: ReservationSlot) => void (chosen.value = earliestFirst(rules.toggleSlot(chosen.value, slot, day.value)))

  const loadDay = () => PlayingCourt.dayOn(court.id, date)

  /** Deselects slots that have passed or that other users have booked. Returns whether there were any. */
  function deselectLost() {
    if (isSaving()) return false
    const before = chosen.value.length
    chosen.value = slots.value.filter(({ id, time }) => id === 0 && chosen.value.some(slot => slot.time === time))
    return chosen.value.length < before
  }

  /** Reloads the day and deselects lost slots. Returns whether there were any. */
  async function refresh() {
    day.value = await loadDay().catch(() => day.value)
    return deselectLost()
  }

  const body = () => reservationBody({
    date,
    courtId: court.id,
    chosen: chosen.value,
    party: party.value,
    note: note.value,
    repeat: repeat.value || 0,
    everyOtherWeek: everyOtherWeek.value,
  }, user.value!.team as Team)

  /** The id of this booking in the back end, if it was saved. */
  const findBooking = async () => findCreatedBooking(body(), await loadDay(), user.value!.id)

  /** The days of the repeats that were skipped, because the court is already booked. */
  async function skippedDays() {
    const { repeat, every_other_week, times } = body()
    const weeks = every_other_week ? 2 : 1
    const days = Array.from({ length: repeat }, (_, i) => dayOf(dayjs(date).add(7 * weeks * (i + 1), 'day').toDate()))
    if (!days.length) return []
    const start = parseTime(times[0]!.time, true)
    // Earlier bookings by the same user have lower ids.
    const first = await findBooking() ?? 0
    const own = await CourtReservation.where('court', court.id).where('name', user.value!.display_name)
      .where('from', days[0]!).where('to', days.at(-1)!).limit(1000).all()
    const repeats = own.filter(({ id, from }) => id > first && showDate(from, 'H:mm') === start).map(({ from }) => dayOf(from))
    return days.filter(day => !repeats.includes(day))
  }

  return {
    chosen, party, note, repeat, everyOtherWeek, slots, slotsToBook, toggle, deselectLost, refresh, findBooking, skippedDays,
    save: () => new CourtReservation(body()).save(),
    isTooLong: computed(() => !rules.withinSpanLimit(chosen.value, court, booker.value)),
    leavesHole: () => rules.leavesHole(chosen.value, day.value, court, booker.value, midnightOf(date)),
    repeatLimit: computed(() => rules.repeatLimit(booker.value, club.isPortal)),
    /** False for trainings and special bookings: the user doesn't pay for them. */
    isPriced: computed(() => party.value.type !== 'school_group' && !party.value.category),
    total: computed(() => rules.totalPrice(slotsToBook.value, booker.value.membership, club.isPortal)),
    fullPrice: computed(() => rules.totalPrice(slotsToBook.value, undefined, club.isPortal)),
  }
}
