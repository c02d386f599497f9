import { clubTime } from '@/app/clubTime'
import type { CourtReservation } from '@/models/CourtReservation'
import type { MembershipType } from '@/models/MembershipType'
import type { CourtDay, PlayingCourt, ReservationSlot } from '@/models/PlayingCourt'

type CourtRules = Pick<PlayingCourt, 'reservation_duration' | 'reservation_hole'>
export type Membership = Partial<MembershipType> | null | undefined

/** The rights and membership of the user who books, as far as booking rules depend on them. */
export interface Booker {
  isAdmin: boolean
  isStaff: boolean
  isTrainer: boolean
  membership: Membership
}

/** The length of a slot as a time code. Time codes are hours × 100, so half an hour is 50. */
export const slotLengthOf = (court: Pick<PlayingCourt, 'reservation_duration'>) => (court.reservation_duration === 60 ? 100 : 50)

/** Whether members can book the court. Closed courts keep their page and their bookings. */
export const isOpenToMembers = (court: Pick<PlayingCourt, 'is_active' | 'member_reservation'>) => court.is_active && court.member_reservation

const codeOf = (moment: Date) => moment.getHours() * 100 + (moment.getMinutes() * 100) / 60

const isFree = (slot: ReservationSlot | undefined) => slot !== undefined && slot.id === 0

/** The day's slots, earliest first. */
export const slotsOf = (day: CourtDay) => Object.keys(day).map(Number).sort((a, b) => a - b).map(code => day[code]!)

/** Whether a slot of today has started, from the minute after its start. Always false for other days, past ones too. */
export const hasStarted = (code: number, day: Date, now = clubTime()) => daysAhead(day, now) === 0 && code < codeOf(now)

/** The slots to draw: every free slot, and the last slot of each booking. */
export function drawnSlots(day: CourtDay, slotLength: number) {
  return slotsOf(day).filter(slot => slot.id === 0 || day[slot.time + slotLength]?.id !== slot.id)
}

/** The slots to choose from. Members don't see slots that have started, nor past days. */
export const visibleSlots = (day: CourtDay, date: Date, isStaff: boolean, now = clubTime()) =>
  slotsOf(day).filter(slot => isStaff || (daysAhead(date, now) >= 0 && !hasStarted(slot.time, date, now)))

/** The times of the first and the last slot, in any order of the slots. */
function spanOf(slots: readonly ReservationSlot[]) {
  const codes = slots.map(slot => slot.time)
  return { first: Math.min(...codes), last: Math.max(...codes) }
}

/** The slots to book and pay for: all free ones from the first chosen slot to the last. */
export function slotsToBook(chosen: readonly ReservationSlot[], day: CourtDay) {
  const { first, last } = spanOf(chosen)
  return slotsOf(day).filter(slot => slot.time >= first && slot.time <= last && isFree(slot))
}

/**
 * The chosen slots after a tap on a slot. Slots between two chosen ones already belong to the booking: a tap on them
 * changes nothing. A booking can't continue after another booking, so a tap beyond that one starts a new choice.
 */
export function toggleSlot(chosen: readonly ReservationSlot[], slot: ReservationSlot, day: CourtDay) {
  if (slotsToBook(chosen, day).includes(slot)) return chosen.filter(other => other !== slot)
  const extended = [...chosen, slot]
  const { first, last } = spanOf(extended)
  return slotsOf(day).some(({ id, time }) => id !== 0 && time > first && time < last) ? [slot] : extended
}

/** Whether a booking is short enough. Members can book two hours; staff and trainers have no limit. */
export function withinSpanLimit(chosen: readonly ReservationSlot[], court: CourtRules, booker: Booker) {
  if (booker.isStaff || booker.isTrainer || !chosen.length) return true
  const { first, last } = spanOf(chosen)
  return last - first <= (court.reservation_duration === 60 ? 100 : 150)
}

/**
 * Whether the booking would leave a single free half hour between itself and another booking, or the start or end of
 * the day. A half hour that has already started is neither a hole nor a booking.
 */
export function leavesHole(
  chosen: readonly ReservationSlot[],
  day: CourtDay,
  court: CourtRules,
  booker: Booker,
  date: Date,
  now = clubTime(),
) {
  if (booker.isStaff || court.reservation_duration !== 30 || court.reservation_hole !== 0 || !chosen.length) return false
  const isHole = (next: number, second: number) => isFree(day[next]) && !hasStarted(next, date, now) && !isFree(day[second])
  const { first, last } = spanOf(chosen)
  return isHole(first - 50, first - 100) || isHole(last + 50, last + 100)
}

/** A slot's price after the booker's discount. There are no discounts in the portal. */
export function slotPrice(price: number, membership: Membership, isPortal: boolean) {
  const amount = Number(membership?.discount_amount ?? 0)
  if (isPortal || !membership?.has_discount) return price
  const discounted = membership.discount_type === 2 ? Math.round(price - (price / 100) * amount) : price - amount
  return Math.max(0, discounted)
}

export const totalPrice = (slots: readonly ReservationSlot[], membership: Membership, isPortal: boolean) =>
  slots.reduce((sum, slot) => sum + slotPrice(slot.price, membership, isPortal), 0)

/** The maximum number of weekly repeats of a booking. */
export function repeatLimit(booker: Booker, isPortal: boolean) {
  if (booker.isAdmin) return 52
  return isPortal ? 1 : Math.round((booker.membership?.max_reservation_span ?? 0) / 7)
}

/** The total hours of the bookings in which the team is the first side. A booking for a match counts with the match's sides and times. */
export function activeHours(bookings: readonly Pick<CourtReservation, 'game' | 'players' | 'from' | 'to'>[], teamId: number) {
  return bookings.reduce((hours, booking) => {
    const { players, reservation } = booking.game ?? { players: booking.players, reservation: booking }
    return players[0]?.id === teamId ? hours + (Date.parse(reservation.to) - Date.parse(reservation.from)) / 3_600_000 : hours
  }, 0)
}

const midnight = (moment: Date) => new Date(moment).setHours(0, 0, 0, 0)

/** The number of days from today to a day; negative for past days. */
export const daysAhead = (day: Date, now = clubTime()) => Math.round((midnight(day) - midnight(now)) / 86_400_000)

/** The time code at which the current hour began; 0 unless the day is today. */
export const passedUntil = (day: Date, now = clubTime()) => (daysAhead(day, now) === 0 ? now.getHours() * 100 : 0)

/** Whether a day is too far ahead to book with this membership. With a maximum of 0 days, today is too far, too. */
export function isTooFarAhead(day: Date, membership: Membership, now = clubTime()) {
  const allowed = membership?.max_reservation_span
  if (allowed === undefined) return false
  return daysAhead(day, now) >= (allowed && allowed + 1)
}

export const isPaidForDisplay = (slot: Pick<ReservationSlot, 'is_paid' | 'category'>) => slot.is_paid || Boolean(slot.category?.is_paid)

export const isSettled = (slot: Pick<ReservationSlot, 'is_paid' | 'payment_invoice'>) => slot.is_paid || Boolean(slot.payment_invoice)

/** The users in a booking. The first player of a school training is the group, so its id isn't a user id. */
const bookedUsers = (slot: Pick<ReservationSlot, 'players' | 'type'>) => (slot.type === 'school_group' ? slot.players.slice(1) : slot.players)

export const takesPart = (slot: Pick<ReservationSlot, 'players' | 'type'>, userId: number | undefined) =>
  bookedUsers(slot).some(player => player.id === userId)

/** Whether the user is the only player of the booking. Only then they can add a partner. */
export const isOwnSingleBooking = (slot: Pick<ReservationSlot, 'players' | 'type'>, userId: number | undefined) =>
  slot.players.length === 1 && takesPart(slot, userId)
