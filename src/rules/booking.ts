import { clubTime } from '@/app/clubTime'
import type { CourtReservation } from '@/models/CourtReservation'
import type { MembershipType } from '@/models/MembershipType'
import type { CourtDay, PlayingCourt, ReservationSlot } from '@/models/PlayingCourt'

type CourtRules = Pick<PlayingCourt, 'reservation_duration' | 'reservation_hole'>
export type Membership = Partial<MembershipType> | null | undefined

/** What a booking rule asks of the person who books. */
export interface Booker {
  isAdmin: boolean
  isStaff: boolean
  isTrainer: boolean
  membership: Membership
}

/** Time codes count hours in hundreds, so half an hour is 50. */
export const slotStep = (court: Pick<PlayingCourt, 'reservation_duration'>) => (court.reservation_duration === 60 ? 100 : 50)

/** A closed court still has its page, and its bookings. */
export const isOpenToMembers = (court: Pick<PlayingCourt, 'is_active' | 'member_reservation'>) => court.is_active && court.member_reservation

const codeOf = (moment: Date) => moment.getHours() * 100 + (moment.getMinutes() * 100) / 60

const isFree = (slot: ReservationSlot | undefined) => slot !== undefined && slot.id === 0

/** The day's slots from morning to evening. */
export const slotsOf = (day: CourtDay) => Object.keys(day).map(Number).sort((a, b) => a - b).map(code => day[code]!)

/** Only a slot of today can have started, and it has from the minute after its start. */
export const hasStarted = (code: number, day: Date, now = clubTime()) => daysAhead(day, now) === 0 && code < codeOf(now)

/** Bookings once, on their last slot; free slots each. */
export function drawnSlots(day: CourtDay, step: number) {
  return slotsOf(day).filter(slot => slot.id === 0 || day[slot.time + step]?.id !== slot.id)
}

/** The slots to book from. Members don't see those that have started, nor a past day. */
export const visibleSlots = (day: CourtDay, date: Date, isStaff: boolean, now = clubTime()) =>
  slotsOf(day).filter(slot => isStaff || (daysAhead(date, now) >= 0 && !hasStarted(slot.time, date, now)))

/** The free slots from the first chosen to the last: what is booked and paid. */
export function span(chosen: readonly ReservationSlot[], day: CourtDay) {
  const codes = chosen.map(slot => slot.time)
  const [first, last] = [Math.min(...codes), Math.max(...codes)]
  return slotsOf(day).filter(slot => slot.time >= first && slot.time <= last && isFree(slot))
}

/**
 * The choice after a tap. What lies between two chosen slots belongs to the booking, so a tap on it changes nothing;
 * somebody else's booking ends it, so a tap beyond that begins a new choice.
 */
export function choose(chosen: readonly ReservationSlot[], slot: ReservationSlot, day: CourtDay) {
  if (span(chosen, day).includes(slot)) return chosen.filter(other => other !== slot)
  const wished = [...chosen, slot]
  const codes = wished.map(({ time }) => time)
  const [first, last] = [Math.min(...codes), Math.max(...codes)]
  return slotsOf(day).some(({ id, time }) => id !== 0 && time > first && time < last) ? [slot] : wished
}

/** Two hours at most, for everybody but staff and trainers. */
export function withinSpanLimit(chosen: readonly ReservationSlot[], court: CourtRules, booker: Booker) {
  if (booker.isStaff || booker.isTrainer || !chosen.length) return true
  const codes = chosen.map(slot => slot.time)
  return Math.max(...codes) - Math.min(...codes) <= (court.reservation_duration === 60 ? 100 : 150)
}

/**
 * Whether a single free half hour would be left between the booking and another one, or an end of the day. One that
 * has started is lost anyway, and beyond another it is no booking.
 */
export function leavesHole(chosen: readonly ReservationSlot[], day: CourtDay, court: CourtRules, booker: Booker, date: Date, now = clubTime()) {
  if (booker.isStaff || court.reservation_duration !== 30 || court.reservation_hole !== 0 || !chosen.length) return false
  const codes = chosen.map(slot => slot.time)
  const alone = (beside: number, beyond: number) => isFree(day[beside]) && !hasStarted(beside, date, now) && !isFree(day[beyond])
  const [first, last] = [Math.min(...codes), Math.max(...codes)]
  return alone(first - 50, first - 100) || alone(last + 50, last + 100)
}

/** A slot's price after the booker's discount; the portal knows none. */
export function slotPrice(price: number, membership: Membership, isPortal: boolean) {
  const amount = Number(membership?.discount_amount ?? 0)
  if (isPortal || !membership?.has_discount) return price
  const discounted = membership.discount_type === 2 ? Math.round(price - (price / 100) * amount) : price - amount
  return Math.max(0, discounted)
}

export const totalPrice = (slots: readonly ReservationSlot[], membership: Membership, isPortal: boolean) =>
  slots.reduce((sum, slot) => sum + slotPrice(slot.price, membership, isPortal), 0)

/** How many weekly repeats may follow a booking. */
export function repeatLimit(booker: Booker, isPortal: boolean) {
  if (booker.isAdmin) return 52
  return isPortal ? 1 : Math.round((booker.membership?.max_reservation_span ?? 0) / 7)
}

/** Hours of coming bookings in which the team is the first side; a match counts with its own sides and times. */
export function activeHours(bookings: readonly Pick<CourtReservation, 'game' | 'players' | 'from' | 'to'>[], teamId: number) {
  return bookings.reduce((hours, booking) => {
    const { players, reservation } = booking.game ?? { players: booking.players, reservation: booking }
    return players[0]?.id === teamId ? hours + (Date.parse(reservation.to) - Date.parse(reservation.from)) / 3_600_000 : hours
  }, 0)
}

const midnight = (moment: Date) => new Date(moment).setHours(0, 0, 0, 0)

/** How many days lie between today and a day; negative for days that have passed. */
export const daysAhead = (day: Date, now = clubTime()) => Math.round((midnight(day) - midnight(now)) / 86_400_000)

/** Time code until which the hours of a day are over: today's that have gone by. */
export const passedUntil = (day: Date, now = clubTime()) => (daysAhead(day, now) === 0 ? now.getHours() * 100 : 0)

/** Whether a day lies further ahead than the membership lets its holders book; one of no days at all says so from today on. */
export function beyondDaysAhead(day: Date, membership: Membership, now = clubTime()) {
  const allowed = membership?.max_reservation_span
  if (allowed === undefined) return false
  return daysAhead(day, now) >= (allowed && allowed + 1)
}

export const isPaidForDisplay = (slot: Pick<ReservationSlot, 'is_paid' | 'category'>) => slot.is_paid || Boolean(slot.category?.is_paid)

export const isSettled = (slot: Pick<ReservationSlot, 'is_paid' | 'payment_invoice'>) => slot.is_paid || slot.payment_invoice !== null

/** School trainings list their group first, whose id is no user's. */
const bookedUsers = (slot: Pick<ReservationSlot, 'players' | 'type'>) => (slot.type === 'school_group' ? slot.players.slice(1) : slot.players)

export const takesPart = (slot: Pick<ReservationSlot, 'players' | 'type'>, userId: number | undefined) =>
  bookedUsers(slot).some(player => player.id === userId)

/** Only who booked alone may add a partner. */
export const isOwnSingleBooking = (slot: Pick<ReservationSlot, 'players' | 'type'>, userId: number | undefined) =>
  slot.players.length === 1 && takesPart(slot, userId)
