import { billTotal, paidTotal, payersOf } from './payment'
import { readRule } from './time'
import type { BookedPlayer, CourtReservation } from '@/models/CourtReservation'
import type { PlayingCourt } from '@/models/PlayingCourt'
import type { Person } from '@/models/User'

/**
 * Only the fields of a booking that reports need. A large club has 10,000 bookings a month: keeping the players' full
 * records would take too much memory.
 */
export interface ReportedBooking extends Pick<CourtReservation, 'type' | 'school_group_id'> {
  /** The court's id; 0: the court was deleted later. */
  court: number
  hours: number
  /** The amount paid: the full price if the booking is settled, otherwise the sum of its payments. */
  paid: number
  /** The amounts that each member of staff received. The amount of a receipt counts for the user who recorded it. */
  receipts: [userId: number, amount: number][]
  /** The booker first. */
  players: (Person & Pick<BookedPlayer, 'membership'>)[]
}

export function toReportedBooking(booking: CourtReservation): ReportedBooking {
  const { court, from, to, type, school_group_id, payments = [], payment_user } = booking
  const paid = booking.is_paid || booking.payment_invoice ? billTotal(booking) : paidTotal(booking)
  const receipts = payments.map(({ receiver_id, amount }): [number, number] => [receiver_id, amount])
  const rest = paid - paidTotal(booking)
  if (rest > 0 && payment_user) receipts.push([payment_user.id, rest])
  return {
    type,
    school_group_id,
    court: court?.id ?? 0,
    hours: (Date.parse(to) - Date.parse(from)) / 3_600_000,
    paid,
    receipts,
    players: payersOf(booking).map(({ id, display_name, image, membership }) => ({ id, display_name, image, membership })),
  }
}

const sum = <T>(rows: readonly T[], figure: (row: T) => number) =>
  Math.round(100 * rows.reduce((total, row) => total + figure(row), 0)) / 100

export const revenueOf = (bookings: readonly ReportedBooking[]) => sum(bookings, ({ paid }) => paid)

export const bookedHours = (bookings: readonly ReportedBooking[]) => sum(bookings, ({ hours }) => hours)

/** The days of the week in a rule; 0: Sunday. */
function weekdays(days: string) {
  if (days === '*') return [0, 1, 2, 3, 4, 5, 6]
  return days.split(',').flatMap(part => {
    const [first = 0, last = first] = part.split('-').map(Number)
    return Array.from({ length: last - first + 1 }, (_, i) => (first + i) % 7)
  })
}

/** The number of opening hours on each day of the week. Rules of several memberships may cover the same hours, so each hour counts once. */
function weekOf(court: Pick<PlayingCourt, 'prices'>) {
  const week = Array.from({ length: 7 }, () => new Set<number>())
  for (const { cron } of court.prices()) {
    const { from, to, days } = readRule(cron)
    for (const day of weekdays(days)) for (let hour = from; hour < to; hour++) week[day]!.add(hour)
  }
  return week.map(hours => hours.size)
}

/** The opening hours of a court in a period such as "2026-07-03,2026-07-06"; 0 for a closed court. */
export function openHours(court: Pick<PlayingCourt, 'prices' | 'is_active'>, period: string) {
  if (!court.is_active) return 0
  const week = weekOf(court)
  const [from = 0, to = 0] = period.split(',').map(Date.parse)
  let hours = 0
  for (let day = from; day < to; day += 86_400_000) hours += week[new Date(day).getUTCDay()]!
  return hours
}

/** Percentage of the opening hours that were booked; 0 without opening hours. */
export const occupancy = (booked: number, open: number) => (open ? Math.min(100, Math.round((100 * booked) / open)) : 0)

/** The groups of bookings in reports, as message keys. */
export const bookerGroups = ['Članovi', 'Škola tenisa', 'treneri', 'gosti', 'posebniTermini'] as const
export type BookerGroup = (typeof bookerGroups)[number]

export function bookerGroupOf(booking: ReportedBooking, trainerIds: readonly number[]): BookerGroup {
  if (booking.type === 'school_group') return 'Škola tenisa'
  if (booking.type === 'guest') return 'gosti'
  const [booker] = booking.players
  if (!booker) return 'posebniTermini'
  return trainerIds.includes(booker.id) ? 'treneri' : 'Članovi'
}

export interface Selection {
  kind: BookerGroup
  /** Names of membership types, ids of school groups, user ids of trainers. An empty list selects all. */
  memberships: readonly string[]
  groups: readonly number[]
  trainers: readonly number[]
}

const among = <T>(chosen: readonly T[], value: T | null | undefined) =>
  !chosen.length || (value !== null && value !== undefined && chosen.includes(value))

/** The bookings of one group that match the filter for that group. */
export const selectBookings = (
  bookings: readonly ReportedBooking[],
  { kind, memberships, groups, trainers }: Selection,
  trainerIds: readonly number[],
) => bookings.filter(booking => bookerGroupOf(booking, trainerIds) === kind && {
  'Članovi': () => among(memberships, booking.players[0]?.membership),
  'Škola tenisa': () => among(groups, booking.school_group_id),
  'treneri': () => among(trainers, booking.players[0]?.id),
  'gosti': () => true,
  'posebniTermini': () => true,
}[kind]())

/** The number and hours of each member's bookings, most hours first. */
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

/** The total amount that each member of staff received, by user id. */
export function amountsByReceiver(bookings: readonly ReportedBooking[]) {
  const amounts = new Map<number, number>()
  for (const [id, amount] of bookings.flatMap(({ receipts }) => receipts)) {
    amounts.set(id, Math.round(100 * ((amounts.get(id) ?? 0) + amount)) / 100)
  }
  return amounts
}

type BookingCounts = { reservations_count: number; inactive_reservations_count: number }

/** Percentage of cancelled bookings; 0 without bookings. */
export const cancellationRate = ({ reservations_count, inactive_reservations_count }: BookingCounts) =>
  (reservations_count ? Math.round((inactive_reservations_count / reservations_count) * 100) : 0)

export const cancelsOften = (counts: BookingCounts) => cancellationRate(counts) > 25
