import { billTotal, paidTotal } from './payment'
import type { CourtReservation } from '@/models/CourtReservation'
import type { PlayingCourt } from '@/models/PlayingCourt'

export type ReportedBooking = Pick<CourtReservation, 'court' | 'from' | 'to' | 'type' | 'players' | 'prices' | 'payments' | 'is_paid' | 'payment_invoice' | 'school_group_id'>

/** What was paid for a booking: all of it once it counts as settled, else the single payments. */
export const takenFor = (booking: ReportedBooking) =>
  (booking.is_paid || booking.payment_invoice !== null ? billTotal(booking) : paidTotal(booking))

const hoursOf = ({ from, to }: Pick<ReportedBooking, 'from' | 'to'>) => (Date.parse(to) - Date.parse(from)) / 3_600_000

const sum = <T>(rows: readonly T[], figure: (row: T) => number) => Math.round(100 * rows.reduce((total, row) => total + figure(row), 0)) / 100

export const revenueOf = (bookings: readonly ReportedBooking[]) => sum(bookings, takenFor)

export const bookedHours = (bookings: readonly ReportedBooking[]) => sum(bookings, hoursOf)

/** Days of the week on which a rule holds, 0 being Sunday. */
function daysOf(cron: string) {
  const [days = ''] = cron.split(' ').slice(4)
  if (days === '*') return [0, 1, 2, 3, 4, 5, 6]
  return days.split(',').flatMap(part => {
    const [first = 0, last = first] = part.split('-').map(Number)
    return Array.from({ length: last - first + 1 }, (_, i) => (first + i) % 7)
  })
}

/** Hours that a court is open on each day of the week; rules for several memberships may cover the same ones. */
function weekOf(court: Pick<PlayingCourt, 'prices'>) {
  const week = Array.from({ length: 7 }, () => new Set<number>())
  for (const { cron } of court.prices()) {
    const [from = 0, to = 0] = (cron.split(' ')[1] ?? '').split('-').map(Number)
    for (const day of daysOf(cron)) for (let hour = from; hour < to; hour++) week[day]!.add(hour)
  }
  return week.map(hours => hours.size)
}

/** The hours that a court can be booked in a written period; a closed one can't. */
export function openHours(court: Pick<PlayingCourt, 'prices' | 'is_active'>, period: string) {
  if (!court.is_active) return 0
  const week = weekOf(court)
  const [from = 0, to = 0] = period.split(',').map(Date.parse)
  let hours = 0
  for (let day = from; day < to; day += 86_400_000) hours += week[new Date(day).getUTCDay()]!
  return hours
}

/** How many of a hundred open hours were booked. */
export const occupancy = (booked: number, open: number) => (open ? Math.min(100, Math.round((100 * booked) / open)) : 0)

/** Kinds of bookings as reports tell them apart, by message key. */
export const bookingKinds = ['Članovi', 'Škola tenisa', 'treneri', 'gosti', 'posebniTermini'] as const
export type BookingKind = (typeof bookingKinds)[number]

const booker = ({ players }: ReportedBooking) => players[0]?.players[0]

export function kindOf(booking: ReportedBooking, trainerIds: readonly number[]): BookingKind {
  if (booking.type === 'school_group') return 'Škola tenisa'
  if (booking.type === 'guest') return 'gosti'
  const who = booker(booking)
  if (!who) return 'posebniTermini'
  return trainerIds.includes(who.id) ? 'treneri' : 'Članovi'
}

export interface Selection {
  kind: BookingKind
  /** Names of membership types, ids of school groups and of trainers; none chosen: all. */
  memberships: readonly string[]
  groups: readonly number[]
  trainers: readonly number[]
}

const among = <T>(chosen: readonly T[], value: T | null | undefined) => !chosen.length || (value !== null && value !== undefined && chosen.includes(value))

/** The bookings of one kind, narrowed to what was chosen for it. */
export const selected = (bookings: readonly ReportedBooking[], { kind, memberships, groups, trainers }: Selection, trainerIds: readonly number[]) =>
  bookings.filter(booking => kindOf(booking, trainerIds) === kind && {
    'Članovi': () => among(memberships, booker(booking)?.membership),
    'Škola tenisa': () => among(groups, booking.school_group_id),
    'treneri': () => among(trainers, booker(booking)?.id),
    'gosti': () => true,
    'posebniTermini': () => true,
  }[kind]())

/** Who plays how long, the most first. */
export function byMember(bookings: readonly ReportedBooking[]) {
  const members = new Map<number, { id: number; display_name: string; image: string | null; bookings: number; hours: number }>()
  for (const booking of bookings) {
    for (const { id, display_name, image } of booking.players.flatMap(({ players }) => players)) {
      const member = members.get(id) ?? { id, display_name, image, bookings: 0, hours: 0 }
      members.set(id, { ...member, bookings: member.bookings + 1, hours: member.hours + hoursOf(booking) })
    }
  }
  return [...members.values()].sort((a, b) => b.hours - a.hours || b.bookings - a.bookings)
}

/** What each of the staff took, by user id. A receipt for the whole booking counts for who recorded it. */
export function takenBy(bookings: readonly (ReportedBooking & Pick<CourtReservation, 'payment_user'>)[]) {
  const amounts = new Map<number, number>()
  const add = (id: number, amount: number) => void amounts.set(id, Math.round(100 * ((amounts.get(id) ?? 0) + amount)) / 100)
  for (const booking of bookings) {
    for (const { receiver_id, amount } of booking.payments ?? []) add(receiver_id, amount)
    const rest = takenFor(booking) - paidTotal(booking)
    if (rest > 0 && booking.payment_user) add(booking.payment_user.id, rest)
  }
  return amounts
}
