import type { BookingType } from '@/models/CourtReservation'
import type { ReservationSlot } from '@/models/PlayingCourt'
import type { ReservationCategory } from '@/models/ReservationCategory'
import type { Team } from '@/models/Team'
import type { TrainingGroup } from '@/models/TrainingGroup'

/** For whom a court is booked. Only what belongs to the type counts. */
export interface Party {
  type: BookingType
  /** The partner, or on somebody's behalf that member. */
  player?: Team
  pairs: Team[]
  group?: TrainingGroup
  guest: string
  category?: ReservationCategory
}

/** Another type starts with nobody chosen: what was meant for one never slips into the other. */
export const newParty = (type: BookingType = 'players'): Party => ({ type, pairs: [], guest: '' })

/** Whether everybody is named without whom such a booking makes no sense. */
export function isComplete({ type, player, pairs, group, guest, category }: Party) {
  const needed = { players: true, guest: guest.trim(), in_behalf: player, doubles: pairs.length === 2, school_group: group, special: category }
  return Boolean(needed[type])
}

export interface Booking {
  /** "YYYY-MM-DD" */
  date: string
  courtId: number
  chosen: readonly ReservationSlot[]
  party: Party
  note: string
  /** How many weekly repeats follow. */
  repeat: number
  everyOtherWeek: boolean
}

export const earliestFirst = <T extends Pick<ReservationSlot, 'time'>>(slots: readonly T[]) => [...slots].sort((a, b) => a.time - b.time)

/** What the back end books: it fills the gaps between the chosen slots itself. */
export function reservationBody({ date, courtId, chosen, party, note, repeat, everyOtherWeek }: Booking, own: Team) {
  const { type, player, pairs, group, guest, category } = party
  const players = {
    players: [own, player ?? {}],
    guest: [own, {}],
    school_group: [own, {}],
    doubles: pairs,
    in_behalf: player ? [player] : [],
    special: [],
  }
  return {
    date,
    times: earliestFirst(chosen),
    players: players[type],
    group: type === 'school_group' && group ? group : {},
    repeat,
    every_other_week: everyOtherWeek,
    court_id: courtId,
    name: type === 'guest' ? guest : type === 'school_group' ? '' : note,
    ...(type === 'special' && { category }),
    ...(type !== 'players' && { type }),
  }
}
