import { billTotal, paidTotal, payersOf } from './payment'
import { readRule } from './time'
import type { BookedPlayer, CourtReservation } from '@/models/CourtReservation'
import type { PlayingCourt } from '@/models/PlayingCourt'
import type { Person } from '@/models/User'

/** All that reports need of a booking: a large club has ten thousand a month, each with its players' whole records. */
export interface ReportedBooking extends Pick<CourtReservation, 'type' | 'school_group_id'> {
  /** 0: deleted since. */
  court: number
  hours: number
  /** What was paid: all of it once the booking counts as settled, else the single payments. */
  taken: number
  /** Who of the staff took how much. A receipt for the whole booking counts for who recorded it. */
  receipts: [userId: number, amount: number][]
  /** The booker first. */
  players: (Person & Pick<BookedPlayer, 'membership'>)[]
}

export function reported(booking: CourtReservation): ReportedBooking {
  const { court, from, to, type, school_group_id, payments = [], payment_user } = booking
  const taken = booking.is_paid || booking.payment_invoice !== null ? billTotal(booking) : paidTotal(booking)
  const receipts = payments.map(({ receiver_id, amount }): [number, number] => [receiver_id, amount])
  const rest = taken - paidTotal(booking)
  if (rest > 0 && payment_user) receipts.push([payment_user.id, rest])
  return {
    type,
    school_group_id,
    court: court?.id ?? 0,
    hours: (Date.parse(to) - Date.parse(from)) / 3_600_000,
    taken,
    receipts,
    players: payersOf(booking).map(({ id, display_name, image, membership }) => ({ id, display_name, image, membership })),
  }
}

const sum = <T>(rows: readonly T[], figure: (row: T) => number) => Math.round(100 * rows.reduce((total, row) => total + figure(row), 0)) / 100

export const revenueOf = (bookings: readonly ReportedBooking[]) => sum(bookings, ({ taken }) => taken)

export const bookedHours = (bookings: readonly ReportedBooking[]) => sum(bookings, ({ hours }) => hours)

/** Days of the week on which a rule holds, 0 being Sunday. */
function weekdays(days: string) {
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
    const { from, to, days } = readRule(cron)
    for (const day of weekdays(days)) for (let hour = from; hour < to; hour++) week[day]!.add(hour)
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
export const bookerGroups = ['Članovi', 'Škola tenisa', 'treneri', 'gosti', 'posebniTermini'] as const
export type BookerGroup = (typeof bookerGroups)[number]

export function bookerGroupOf(booking: ReportedBooking, trainerIds: readonly number[]): BookerGroup {
  if (booking.type === 'school_group') return 'Škola tenisa'
  if (booking.type === 'guest') return 'gosti'
  const [who] = booking.players
  if (!who) return 'posebniTermini'
  return trainerIds.includes(who.id) ? 'treneri' : 'Članovi'
}

export interface Selection {
  kind: BookerGroup
  /** Names of membership types, ids of school groups and of trainers; none chosen: all. */
  memberships: readonly string[]
  groups: readonly number[]
  trainers: readonly number[]
}

const among = <T>(chosen: readonly T[], value: T | null | undefined) => !chosen.length || (value !== null && value !== undefined && chosen.includes(value))

/** The bookings of one kind, narrowed to what was chosen for it. */
export const selected = (bookings: readonly ReportedBooking[], { kind, memberships, groups, trainers }: Selection, trainerIds: readonly number[]) =>
  bookings.filter(booking => bookerGroupOf(booking, trainerIds) === kind && {
    'Članovi': () => among(memberships, booking.players[0]?.membership),
    'Škola tenisa': () => among(groups, booking.school_group_id),
    'treneri': () => among(trainers, booking.players[0]?.id),
    'gosti': () => true,
    'posebniTermini': () => true,
  }[kind]())

/** Who plays how long, the most first. */
export function byMember(bookings: readonly ReportedBooking[]) {
  const members = new Map<number, Person & { bookings: number; hours: number }>()
  for (const { players, hours } of bookings) {
    for (const player of players) {
      const member = members.get(player.id) ?? { ...player, bookings: 0, hours: 0 }
      members.set(player.id, { ...member, bookings: member.bookings + 1, hours: member.hours + hours })
    }
  }
  return [...members.values()].sort((a, b) => b.hours - a.hours || b.bookings - a.bookings)
}

/** What each of the staff took, by user id. */
export function takenBy(bookings: readonly ReportedBooking[]) {
  const amounts = new Map<number, number>()
  for (const [id, amount] of bookings.flatMap(({ receipts }) => receipts)) amounts.set(id, Math.round(100 * ((amounts.get(id) ?? 0) + amount)) / 100)
  return amounts
}

type BookingCounts = { reservations_count: number; inactive_reservations_count: number }

/** How many of a hundred bookings were cancelled; none of none. */
export const cancellationRate = ({ reservations_count, inactive_reservations_count }: BookingCounts) =>
  (reservations_count ? Math.round((inactive_reservations_count / reservations_count) * 100) : 0)

export const cancelsOften = (counts: BookingCounts) => cancellationRate(counts) > 25
