import type { BookingType } from '@/models/CourtReservation'
import type { CourtDay, ReservationSlot } from '@/models/PlayingCourt'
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

type ReservationBody = ReturnType<typeof reservationBody>

/** What tells a booking from others of the same time. */
interface Wish extends Partial<Pick<ReservationBody, 'group' | 'name' | 'category'>> {
  times: readonly Pick<ReservationSlot, 'time'>[]
  players: readonly ({ id: number; players?: readonly { id: number }[] } | { id?: undefined })[]
}

/**
 * The id of the booking that a body has made, by the day's slots. Others may have the court by now, and so may
 * the same account: at another desk, for somebody else.
 */
export function madeBooking({ times, players, group = {}, name = '', category }: Wish, day: CourtDay, bookerId: number) {
  const [slot, ...others] = times.map(({ time }) => day[time])
  const wanted = 'id' in group ? [group.id] : players.flatMap(side => (side.id === undefined ? [] : side.players?.map(({ id }) => id) ?? side.id))
  if (!slot?.id || others.some(other => other?.id !== slot.id) || slot.created_by?.id !== bookerId) return
  const booked = (slot.type === 'school_group' ? slot.players.slice(0, 1) : slot.players).map(({ id }) => id)
  const isSame = slot.name === name && slot.category?.name === category?.name && booked.length === wanted.length && booked.every(id => wanted.includes(id))
  return isSame ? slot.id : undefined
}
