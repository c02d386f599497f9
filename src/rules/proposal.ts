import { daysAhead, hasStarted, slotLengthOf } from './booking'
import { clubTime } from '@/app/clubTime'
import { earliestFirst } from './reservationBody'
import type { TermSlot } from './term'
import { parseTime } from './time'
import { dayOf } from '@/app/dates'

/** A court time in a proposal: consecutive slots of one court and day. */
export type Term = TermSlot[]

/** The court times in a message, each with its earliest slot first. Returns [] for any other message. */
export const termsIn = (message: unknown): Term[] =>
  (Array.isArray(message) ? message : []).filter((term): term is Term => Array.isArray(term) && term.length > 0).map(earliestFirst)

/** "18:00 - 19:30" */
export function termHours(term: Term) {
  const [first, last] = [term[0]!, term.at(-1)!]
  return `${parseTime(first.time, true)} - ${parseTime(last.time + slotLengthOf({ reservation_duration: 30, ...first.court }), true)}`
}

export function isTermOver(term: Term, now: Date) {
  const { date, time } = term[0]!
  const day = clubTime(date)
  return daysAhead(day, now) < 0 || hasStarted(time, day, now)
}

/** The request body that books a proposed court time for the author of the message and the user who accepts it. */
export const bookingOf = (term: Term, message: { id: number; player: { id: number } }, user: { id: number }) => ({
  date: dayOf(term[0]!.date),
  times: term,
  players: [message.player, user].map(player => ({ ...player, type: 'player' })),
  court_id: term[0]!.court.id,
  message_id: message.id,
})
