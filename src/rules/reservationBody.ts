import type { BookingType } from '@/models/CourtReservation'
import type { CourtDay, ReservationSlot } from '@/models/PlayingCourt'
import type { ReservationCategory } from '@/models/ReservationCategory'
import type { Team } from '@/models/Team'
import type { TrainingGroup } from '@/models/TrainingGroup'

/** The people and the purpose of a booking. Each type uses only some of the fields. */
export interface Party {
  type: BookingType
  /** The partner; for type "in_behalf", the member to book for. */
  player?: Team
  pairs: Team[]
  group?: TrainingGroup
  guest: string
  category?: ReservationCategory
}

/** An empty party. Also used when the user selects another type, so that nothing chosen for one type is sent with the other. */
export const newParty = (type: BookingType = 'players'): Party => ({ type, pairs: [], guest: '' })

/** Whether everything that this type of booking requires is chosen. */
export function isComplete({ type, player, pairs, group, guest, category }: Party) {
  const required = {
    players: true,
    guest: guest.trim(),
    in_behalf: player,
    doubles: pairs.length === 2,
    school_group: group,
    special: category,
  }
  return Boolean(required[type])
}

export interface Booking {
  /** "YYYY-MM-DD" */
  date: string
  courtId: number
  chosen: readonly ReservationSlot[]
  party: Party
  note: string
  /** The number of weekly repeats after the first booking. */
  repeat: number
  everyOtherWeek: boolean
}

export const earliestFirst = <T extends Pick<ReservationSlot, 'time'>>(slots: readonly T[]) => [...slots].sort((a, b) => a.time - b.time)

/** The request body of a booking. The back end also books the slots between the chosen ones. */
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
  const names: Partial<Record<BookingType, string>> = { guest, school_group: '' }
  return {
    date,
    times: earliestFirst(chosen),
    players: players[type],
    group: type === 'school_group' && group ? group : {},
    repeat,
    every_other_week: everyOtherWeek,
    court_id: courtId,
    name: names[type] ?? note,
    ...(type === 'special' && { category }),
    ...(type !== 'players' && { type }),
  }
}

type ReservationBody = ReturnType<typeof reservationBody>

/** The fields of a request that identify its booking. */
interface SentBooking extends Partial<Pick<ReservationBody, 'group' | 'name' | 'category'>> {
  times: readonly Pick<ReservationSlot, 'time'>[]
  players: readonly ({ id: number; players?: readonly { id: number }[] } | { id?: undefined })[]
}

/**
 * The id of the booking that a request has created, found in the day's slots after a lost response. undefined: it has
 * created none. Another user may have booked the slots, or the same account on another device for other players.
 */
export function findCreatedBooking({ times, players, group = {}, name = '', category }: SentBooking, day: CourtDay, bookerId: number) {
  const [slot, ...others] = times.map(({ time }) => day[time])
  const sent = 'id' in group ? [group.id] : players.flatMap(side => (side.id === undefined ? [] : side.players?.map(({ id }) => id) ?? side.id))
  if (!slot?.id || others.some(other => other?.id !== slot.id) || slot.created_by?.id !== bookerId) return
  const booked = (slot.type === 'school_group' ? slot.players.slice(0, 1) : slot.players).map(({ id }) => id)
  const isSame = slot.name === name
    && slot.category?.name === category?.name
    && booked.length === sent.length
    && booked.every(id => sent.includes(id))
  return isSame ? slot.id : undefined
}
