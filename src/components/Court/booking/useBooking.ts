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
import { earliestFirst, madeBooking, newParty, reservationBody } from '@/rules/reservationBody'
import { parseTime } from '@/rules/time'
import { useClubStore } from '@/store/club'

/** A booking that is being put together, from the first slot to the saved record. */
export function useBooking(court: PlayingCourt, date: string, reservations: CourtDay) {
  const club = useClubStore()
  const { user, isCurrentClub, isAdmin, isStaff, isTrainer } = useRights(() => (club.isPortal ? undefined : court.club_id))
  const booker = computed<rules.Booker>(() => ({
    isAdmin: isAdmin.value, isStaff: isStaff.value, isTrainer: isTrainer.value, membership: isCurrentClub.value ? user.value?.membership : undefined,
  }))

  const now = useNow()
  const day = shallowRef(reservations)
  const chosen = shallowRef<ReservationSlot[]>([])
  const party = shallowRef(newParty())
  const note = ref('')
  /** "" while the field is empty. */
  const repeat = ref<number | ''>(0)
  const everyOtherWeek = ref(false)

  const booked = computed(() => rules.span(chosen.value, day.value))

  const toggle = (slot: ReservationSlot) => void (chosen.value = earliestFirst(rules.choose(chosen.value, slot, day.value)))

  const askDay = () => PlayingCourt.dayOn(court.id, date)

  /** Others book meanwhile: what they took can't stay chosen. Answers whether something was taken. */
  async function refresh() {
    const fresh = await askDay().catch(() => undefined)
    if (!fresh) return false
    const before = chosen.value.length
    day.value = fresh
    chosen.value = chosen.value.flatMap(({ time }) => {
      const slot = day.value[time]
      return slot?.id === 0 ? [slot] : []
    })
    return chosen.value.length < before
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

  const made = async () => madeBooking(body(), await askDay(), user.value!.id)

  /** The days of the repeats that were not booked, because the court is taken then. */
  async function leftOut() {
    const { repeat, every_other_week, times } = body()
    const weeks = every_other_week ? 2 : 1
    const days = Array.from({ length: repeat }, (_, i) => dayOf(dayjs(date).add(7 * weeks * (i + 1), 'day').toDate()))
    if (!days.length) return []
    const start = parseTime(times[0]!.time, true)
    // What the same hand booked for others before has a lower id.
    const first = await made() ?? 0
    const own = await CourtReservation.where('court', court.id).where('name', user.value!.display_name)
      .where('from', days[0]!).where('to', days.at(-1)!).limit(1000).all()
    const repeats = own.filter(({ id, from }) => id > first && showDate(from, 'H:mm') === start).map(({ from }) => dayOf(from))
    return days.filter(day => !repeats.includes(day))
  }

  return {
    chosen, party, note, repeat, everyOtherWeek, booked, toggle, refresh, made, leftOut,
    save: () => new CourtReservation(body()).save(),
    slots: computed(() => rules.visibleSlots(day.value, midnightOf(date), isStaff.value, now.value)),
    isTooLong: computed(() => !rules.withinSpanLimit(chosen.value, court, booker.value)),
    leavesHole: () => rules.leavesHole(chosen.value, day.value, court, booker.value, midnightOf(date)),
    repeatLimit: computed(() => rules.repeatLimit(booker.value, club.isPortal)),
    /** Trainings and special bookings are not paid by those who make them. */
    isPriced: computed(() => party.value.type !== 'school_group' && !party.value.category),
    total: computed(() => rules.totalPrice(booked.value, booker.value.membership, club.isPortal)),
    fullPrice: computed(() => rules.totalPrice(booked.value, undefined, club.isPortal)),
  }
}
