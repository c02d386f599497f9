import { momentOf } from '@/app/clubTime'
import type { PlayingCourt, ReservationSlot } from '@/models/PlayingCourt'

/** A slot that is proposed to others or booked for a match. It is sent without its court's day, so it contains court and date. */
export interface TermSlot extends ReservationSlot {
  /** Old proposals have no `reservation_duration`. */
  court: Pick<PlayingCourt, 'id' | 'name'> & Partial<Pick<PlayingCourt, 'reservation_duration'>>
  surface: PlayingCourt['surface']
  /** A time on the day of the slot, as an ISO string. */
  date: string
}

export function termSlot(slot: ReservationSlot, { id, name, reservation_duration, surface }: PlayingCourt, day: Date): TermSlot {
  const noon = momentOf(new Date(new Date(day).setHours(12, 0, 0, 0)))
  return { ...slot, court: { id, name, reservation_duration }, surface, date: noon.toISOString() }
}
