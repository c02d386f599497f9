import { dayOf, moment } from './clock'
import type { Call } from './engine/call'
import { fail } from './engine/failure'
import { membershipOf } from './people'
import { bookings, type BookingRow } from './tables/bookings'
import { workingHours, type CourtRow, type HoursRow } from './tables/courts'

/** A bookable period of a court. */
export interface Slot {
  /** Hours × 100: 10:30 is 1050. */
  time: number
  from: Date
  to: Date
  price: number
  booking: BookingRow | undefined
}

export const timeCode = (time: Date | string) => {
  const date = new Date(time)
  return date.getHours() * 100 + (date.getMinutes() * 100) / 60
}

/** Converts a day ("YYYY-MM-DD") and a time code to a date. */
export function momentAt(day: string, code: number) {
  const [year = 0, month = 1, date = 1] = day.split('-').map(Number)
  return new Date(year, month - 1, date, 0, Math.round((code * 60) / 100))
}

export const parseDay = (value: unknown) => {
  const day = /^\d{4}-\d{2}-\d{2}/.exec(String(value ?? ''))?.[0]
  return day && !Number.isNaN(momentAt(day, 0).getTime()) ? day : fail(422, 'No valid date', { date: ['No valid date'] })
}

/** The hours and weekdays (0: Sunday) of an opening rule. */
function parseRule(rule: HoursRow) {
  const [, hours = '', , , days = ''] = rule.cron.split(' ')
  const [from = 0, to = 0] = hours.split('-').map(Number)
  const weekdays = days === '*' ? [0, 1, 2, 3, 4, 5, 6] : days.split(',').map(day => Number(day) % 7)
  return { ...rule, from, to, weekdays, hoursPerWeek: (to - from) * weekdays.length }
}

const bookingAt = (bookingsOfDay: BookingRow[], from: Date, to: Date) =>
  bookingsOfDay.find(booking => Date.parse(booking.from) < to.getTime() && Date.parse(booking.to) > from.getTime())

/**
 * The slots of a court on a day. If several opening rules cover a slot, one for this membership sets the price,
 * otherwise one for everybody. Among these, the rule with the fewest hours per week counts, then the newest.
 */
export function slotsOf(court: CourtRow, day: string, membershipId?: number): Slot[] {
  const weekday = momentAt(day, 0).getDay()
  const rules = workingHours
    .where(rule => rule.court_id === court.id && rule.category_id === null)
    .map(parseRule)
    .filter(({ weekdays }) => weekdays.includes(weekday))
    .sort((a, b) => a.hoursPerWeek - b.hoursPerWeek || b.id - a.id)
  const booked = bookings.where(booking => booking.court_id === court.id && !booking.deleted_at && dayOf(booking.from) === day)
  const step = court.reservation_duration === 60 ? 100 : 50
  const codes = Array.from({ length: 2400 / step }, (_, i) => i * step)
  return codes.flatMap(time => {
    const open = rules.filter(({ from, to }) => time >= from * 100 && time < to * 100)
    if (!open.length) return []
    const priceFor = (id: number | null) => open.find(({ membership_id }) => membership_id === id)
    const { price } = priceFor(membershipId ?? null) ?? priceFor(null) ?? open[0]!
    const [from, to] = [momentAt(day, time), momentAt(day, time + step)]
    return [{ time, from, to, price, booking: bookingAt(booked, from, to) }]
  })
}

export const slotsWithMemberPrices = (call: Call, court: CourtRow, day: string) =>
  slotsOf(court, day, call.user && membershipOf(call.user, court.club_id)?.id)

export const spanOf = (slots: Slot[]) => ({ from: moment(slots[0]!.from), to: moment(slots.at(-1)!.to) })
