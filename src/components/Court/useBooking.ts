import { computed, ref, shallowRef } from 'vue'
import { useRights } from '@/composables/useRights'
import { CourtReservation } from '@/models/CourtReservation'
import { PlayingCourt, type CourtDay, type ReservationSlot } from '@/models/PlayingCourt'
import type { Team } from '@/models/Team'
import * as rules from '@/rules/booking'
import { earliestFirst, newParty, reservationBody } from '@/rules/reservationBody'
import { useClubStore } from '@/store/club'

/** A booking that is being put together, from the first slot to the saved record. */
export function useBooking(court: PlayingCourt, date: string, reservations: CourtDay) {
  const club = useClubStore()
  const { user, isAdmin, isStaff, isTrainer } = useRights()
  const booker = computed<rules.Booker>(() => ({
    isAdmin: isAdmin.value, isStaff: isStaff.value, isTrainer: isTrainer.value, membership: user.value?.membership,
  }))

  const day = shallowRef(reservations)
  const chosen = shallowRef<ReservationSlot[]>([])
  const party = shallowRef(newParty())
  const note = ref('')
  /** "" while the field is empty. */
  const repeat = ref<number | ''>(0)
  const everyOtherWeek = ref(false)

  const booked = computed(() => rules.span(chosen.value, day.value))

  /** A free slot between two chosen ones belongs to the booking, so a tap on it changes nothing. */
  function toggle(slot: ReservationSlot) {
    chosen.value = booked.value.includes(slot) ? chosen.value.filter(other => other !== slot) : earliestFirst([...chosen.value, slot])
  }

  const askDay = () => PlayingCourt.query().params({ date }).find(court.id).then(fresh => fresh.parsed_reservations, () => undefined)

  /** Others book meanwhile: what they took can't stay chosen. */
  async function refresh() {
    const fresh = await askDay()
    if (!fresh) return
    day.value = fresh
    chosen.value = chosen.value.flatMap(({ time }) => {
      const slot = day.value[time]
      return slot?.id === 0 ? [slot] : []
    })
  }

  /** Whether the chosen slots are a booking of this user by now. */
  async function isMade() {
    const fresh = await askDay()
    const slots = chosen.value.map(({ time }) => fresh?.[time])
    return slots.every(slot => slot?.id && slot.id === slots[0]?.id && slot.created_by?.id === user.value!.id)
  }

  async function save() {
    const body = reservationBody({
      date,
      courtId: court.id,
      chosen: chosen.value,
      party: party.value,
      note: note.value,
      repeat: repeat.value || 0,
      everyOtherWeek: everyOtherWeek.value,
    }, user.value!.team as Team)
    try {
      await new CourtReservation(body).save()
    } catch (error) {
      // Only the answer may have got lost; a second try is then refused for the user's own booking.
      if (!await isMade()) throw error
    }
  }

  return {
    chosen, party, note, repeat, everyOtherWeek, booked, toggle, refresh, save,
    slots: computed(() => rules.visibleSlots(day.value, new Date(`${date}T00:00`), isStaff.value)),
    isTooLong: computed(() => !rules.withinSpanLimit(chosen.value, court, booker.value)),
    leavesHole: () => rules.leavesHole(chosen.value, day.value, court, booker.value),
    repeatLimit: computed(() => rules.repeatLimit(booker.value, club.isPortal)),
    /** Trainings and special bookings are not paid by those who make them. */
    isPriced: computed(() => party.value.type !== 'school_group' && !party.value.category),
    total: computed(() => rules.totalPrice(booked.value, booker.value.membership, club.isPortal)),
    fullPrice: computed(() => rules.totalPrice(booked.value, undefined, club.isPortal)),
  }
}
