import { daysAhead, hasStarted, slotStep } from './booking'
import { clubTime } from '@/app/clubTime'
import { earliestFirst } from './reservationBody'
import type { TermSlot } from './term'
import { parseTime } from './time'
import { dayOf } from '@/app/dates'

/** One court time that a proposal offers: slots of one court and day. */
export type Term = TermSlot[]

/** The terms that a message carries, each from its first slot on; whatever else it carries is none. */
export const termsIn = (message: unknown): Term[] =>
  (Array.isArray(message) ? message : []).filter((term): term is Term => Array.isArray(term) && term.length > 0).map(earliestFirst)

/** "18:00 - 19:30" */
export function termHours(term: Term) {
  const [first, last] = [term[0]!, term.at(-1)!]
  return `${parseTime(first.time, true)} - ${parseTime(last.time + slotStep({ reservation_duration: 30, ...first.court }), true)}`
}

export function isTermOver(term: Term, now: Date) {
  const { date, time } = term[0]!
  const day = clubTime(date)
  return daysAhead(day, now) < 0 || hasStarted(time, day, now)
}

/** Books an offered term for the one who offered it and the one who takes it. */
export const bookingOf = (term: Term, message: { id: number; player: { id: number } }, taker: { id: number }) => ({
  date: dayOf(term[0]!.date),
  times: term,
  players: [message.player, taker].map(player => ({ ...player, type: 'player' })),
  court_id: term[0]!.court.id,
  message_id: message.id,
})
