import { momentOf } from '@/app/clubTime'
import type { PlayingCourt, ReservationSlot } from '@/models/PlayingCourt'

/** A slot of a court time that is offered to others or booked for a match. It travels on its own, so it says where and when. */
export interface TermSlot extends ReservationSlot {
  /** Proposals made before courts told their slot length have none. */
  court: Pick<PlayingCourt, 'id' | 'name'> & Partial<Pick<PlayingCourt, 'reservation_duration'>>
  surface: PlayingCourt['surface']
  /** A moment of the day. */
  date: string
}

export function termSlot(slot: ReservationSlot, { id, name, reservation_duration, surface }: PlayingCourt, day: Date): TermSlot {
  const noon = momentOf(new Date(new Date(day).setHours(12, 0, 0, 0)))
  return { ...slot, court: { id, name, reservation_duration }, surface, date: noon.toISOString() }
}
