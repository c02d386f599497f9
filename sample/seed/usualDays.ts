import { splitEvenly } from '../booking'
import { dayOf, moment, onDay } from '../clock'
import { slotsOf, timeCode, type Slot } from '../courtDay'
import { account, playerIdsOf, teams } from '../tables/accounts'
import { bookings, type BookingRow } from '../tables/bookings'
import { courts } from '../tables/courts'
import { memberIds, pairIds, personId } from './accounts'
import { addBooking, cancelledOnce, cancelledTwice, fullyBooked, paidFields, pay } from './calendar'
import { court } from './courts'

/** Singles take one hour, doubles two. */
type Time = [courtId: number, hour: number, hours?: 1 | 2]

const { clay, hard, indoor, staffOnly } = court

/**
 * The evenings from the day after tomorrow on. Everything before 17:00 stays free, and so do the hours that seeded messages
 * propose and browser tests book.
 */
const evenings: Time[][] = [
  [[clay, 19, 2], [clay, 21], [hard, 17], [hard, 19], [indoor, 17], [indoor, 20]],
  [[clay, 18], [clay, 20], [hard, 17], [hard, 20], [indoor, 17], [indoor, 20, 2]],
  [[clay, 18], [clay, 19], [hard, 17], [hard, 18], [hard, 20], [indoor, 18, 2]],
  [[clay, 17], [clay, 20], [hard, 20], [indoor, 17], [indoor, 18], [indoor, 19, 2]],
  [[clay, 17, 2], [clay, 21], [hard, 18], [hard, 19], [indoor, 18], [indoor, 20]],
  [[clay, 19], [clay, 20], [hard, 18, 2], [indoor, 17], [indoor, 19], [indoor, 21]],
]

/** Five bookings in the evening, and three to five before. */
const pastTimes = (daysAgo: number) => Array.from({ length: 8 + (daysAgo % 3) }, (_, i): Time => {
  const hour = i < 5 ? 17 + ((i + daysAgo) % 5) : 8 + ((3 * i + daysAgo) % 8)
  return [1 + ((i + daysAgo) % 4), hour, i === 5 ? 2 : 1]
})

/** Members with a fixed number of bookings, and those who don't book. */
const excluded = [account.member, fullyBooked, cancelledOnce, cancelledTwice, personId.child, personId.withoutName]

/** Returns the ids in a different order each day. Some are often among the first, so these members play more than others. */
function inOrder(ids: number[], days: number) {
  const rank = (id: number) => ((id * (days + 40)) % 101) * (1 + (id % 4))
  return [...ids].sort((a, b) => rank(a) - rank(b))
}

/** Returns a function that selects two sides whose players have no other booking on this day. */
function opponentsOn(days: number, booked: BookingRow[]) {
  const busy = new Set([...excluded, ...playerIdsOf(booked.flatMap(({ sides }) => sides))])
  const [pairs, members] = [inOrder(pairIds, days), inOrder(memberIds, days)]
  return (isDoubles: boolean) => {
    const isFree = (id: number) => !teams.need(id).players.some(player => busy.has(player))
    const sides = (isDoubles ? pairs : members).filter(isFree).slice(0, 2)
    for (const id of playerIdsOf(sides)) busy.add(id)
    return sides
  }
}

/** Returns a function for the price of a court. Prices repeat every week, so it reads the slots of each weekday only once. */
function weeklyPrices() {
  const known = new Map<string, Slot[]>()
  return (courtId: number, from: Date, to: Date) => {
    const key = `${courtId} ${from.getDay()}`
    const slots = known.get(key) ?? slotsOf(courts.need(courtId), dayOf(from))
    known.set(key, slots)
    const booked = slots.filter(({ time }) => time >= timeCode(from) && time < timeCode(to))
    return booked.reduce((sum, { price }) => sum + price, 0)
  }
}

/** Adds the payments for all paid bookings before today. Each player has paid in cash. */
function seedPayments() {
  const today = moment(onDay(0, 0))
  for (const booking of bookings.where(row => row.is_paid && row.total > 0 && !row.deleted_at && row.from < today)) {
    const players = playerIdsOf(booking.sides)
    const parts = splitEvenly(booking.total, players.length)
    for (const [i, user_id] of players.entries()) pay(booking, 0, { user_id, amount: parts[i]!, created_at: booking.payment_date! })
  }
}

/** Adds the bookings of many members: about nine a day for the past month, and six for each of the coming evenings. */
export function seedUsualDays() {
  const priceOf = weeklyPrices()

  function bookDay(days: number, times: Time[]) {
    const [start, end] = [moment(onDay(days, 0)), moment(onDay(days + 1, 0))]
    const booked = bookings.where(({ club_id, from }) => club_id === 1 && from >= start && from < end)
    const findOpponents = opponentsOn(days, booked)
    for (const [i, [courtId, hour, hours = 1]] of times.entries()) {
      const [first, last] = [onDay(days, hour), onDay(days, hour + hours)]
      const span = { from: moment(first), to: moment(last) }
      if (booked.some(row => row.court_id === courtId && !row.deleted_at && row.from < span.to && row.to > span.from)) continue
      const isUnpaid = days > 0 || (days % 5 === 0 && i === 0)
      addBooking(courtId, span, priceOf(courtId, first, last), {
        type: hours === 2 ? 'doubles' : 'players',
        sides: findOpponents(hours === 2),
        ...(courtId === staffOnly && { created_by_id: account.cashier }),
        ...(!isUnpaid && paidFields(-days)),
      })
    }
  }

  for (let daysAgo = 31; daysAgo > 0; daysAgo--) bookDay(-daysAgo, pastTimes(daysAgo))
  for (const [i, times] of evenings.entries()) bookDay(i + 2, times)
  seedPayments()
}
