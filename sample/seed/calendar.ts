/*
 * Fills the calendar with bookings around the current time: today's matches, the member's past and
 * future, trainings, special events and cancellations. Most go through `book`, which looks for the
 * nearest free run of slots, prices it and stores the row with `addBooking`. As each booking takes
 * slots from the ones after it, the order of the calls decides who gets the preferred time.
 * Courts, accounts, wallets and the training group must be seeded before. Some rows are changed
 * after they are added, which relies on the table returning the stored row.
 */
import { splitEvenly } from '../booking'
import { day, dayOf, hoursFromNow, moment, now, onDay } from '../clock'
import { slotsOf, spanOf } from '../courtDay'
import { account, playerIdsOf } from '../tables/accounts'
import { bookings, categories, plainBooking, type BookingRow, type CategoryRow } from '../tables/bookings'
import { media } from '../tables/clubs'
import { courts } from '../tables/courts'
import { bookingPayments, type BookingPaymentRow } from '../tables/money'
import { walletOf } from '../wallets'
import { memberIds, pair, pairIds, personId } from './accounts'
import { court } from './courts'
import { group } from './school'

/** Opponents of the account `member`, by the number of matches. */
export const opponent = { often: 28, fourTimes: 33, once: 34, never: account.organiser } as const

/** Members with special bookings. */
export const fullyBooked = 50
/**
 * Has four past bookings, of which `seedCancelled` cancels one. `seedToday` leaves this member and
 * the next one out of its opponents.
 */
export const cancelledOnce = 62
/**
 * Has seven past bookings, two of them cancelled.
 */
export const cancelledTwice = 64

/** The free slots on a court that are nearest to the preferred time, and not before `earliest`. */
function findTime(courtId: number, preferred: Date, hours: number, earliest: Date) {
  const courtRow = courts.need(courtId)
  // Must be a whole number: 1.5 hours on slots of 30 minutes need 3. With a fraction no run would
  // have the right length, and the search below would never end.
  const count = (hours * 60) / courtRow.reservation_duration
  const distance = (slot: { from: Date }) => Math.abs(slot.from.getTime() - preferred.getTime())
  // Goes on day by day until something is free. The date is rebuilt from its parts, not by adding
  // 24 hours, so a change to summer time can't skip or repeat a day. Later days all lie after the
  // preferred time, so their first free run wins.
  for (let date = preferred; ; date = new Date(date.getFullYear(), date.getMonth(), date.getDate() + 1)) {
    const slots = slotsOf(courtRow, dayOf(date))
    // Every window of `count` consecutive slots. Windows cut short at the end of the day are
    // dropped, as are those that start too early or contain a booked slot.
    const runs = slots
      .map((_, i) => slots.slice(i, i + count))
      .filter(run => run.length === count && run[0]!.from >= earliest && !run.some(slot => slot.booking))
    const [nearest] = runs.sort((a, b) => distance(a[0]!) - distance(b[0]!))
    if (nearest) return nearest
  }
}

/**
 * Both extra fields steer the search only. `book` takes them out before the rest is stored as a
 * row.
 */
interface Plan extends Partial<BookingRow> {
  hours?: number
  earliest?: Date
}

/**
 * `fields` is spread last, so given prices, times or creators replace the derived ones. Without
 * sides, the cashier counts as the creator. The creation time is two days before the start but at
 * least an hour ago: a match in five days was booked an hour ago, one from three days ago was
 * booked five days ago.
 */
export function addBooking(courtId: number, span: Pick<BookingRow, 'from' | 'to'>, total: number, fields: Partial<BookingRow>) {
  const sides = fields.sides ?? []
  return bookings.add({
    ...plainBooking(),
    ...span,
    club_id: courts.need(courtId).club_id,
    court_id: courtId,
    total,
    prices: splitEvenly(total, sides.length),
    created_by_id: playerIdsOf(sides)[0] ?? account.cashier,
    created_at: moment(new Date(Math.min(Date.parse(span.from) - 2 * 86_400_000, now().getTime() - 3_600_000))),
    ...fields,
  })
}

/** Books a court at the free time nearest to the preferred one. */
export function book(courtId: number, preferred: Date, { hours = 1, earliest = new Date(0), ...fields }: Plan) {
  const slots = findTime(courtId, preferred, hours, earliest)
  // A given total wins, even 0. Next comes the sum of given prices, such as 10 + 12 = 22, and only
  // then the price of the slots found.
  const total = fields.total ?? fields.prices?.reduce((sum, price) => sum + price, 0) ?? slots.reduce((sum, slot) => sum + slot.price, 0)
  return addBooking(courtId, spanOf(slots), total, fields)
}

/**
 * 0 means paid right now. Any other number means 08:00 that many days ago.
 */
export const paidFields = (daysAgo = 0): Partial<BookingRow> => ({
  is_paid: true,
  payment_user_id: account.cashier,
  payment_date: moment(daysAgo ? onDay(-daysAgo, 8) : now()),
})

/** Adds a payment. Default: the side's price, in cash. */
export function pay(booking: BookingRow, side: number, more: Partial<BookingPaymentRow> = {}) {
  // Naming a wallet makes the payment cashless. The side is stored as the user, so this suits
  // bookings between single players; in doubles the sides are ids of pairs. The booking's own paid
  // fields stay as they are, and the caller sets them.
  bookingPayments.add({
    reservation_id: booking.id,
    user_id: booking.sides[side]!,
    amount: booking.prices[side]!,
    receiver_id: account.cashier,
    cash: !more.wallet_id,
    note: null,
    payment_fiskal: null,
    wallet_id: null,
    created_at: moment(),
    ...more,
  })
}

function seedToday() {
  const [morning, night] = [onDay(0, 0), onDay(0, 23)]
  // Keeps the preferred time within today. At 00:10, three hours ago becomes midnight instead of
  // yesterday evening.
  const around = (hours: number) => new Date(Math.min(Math.max(hoursFromNow(hours).getTime(), morning.getTime()), night.getTime()))

  const first = book(court.indoor, hoursFromNow(0.5), { sides: [account.member, opponent.fourTimes], earliest: now(), watchers: [35, 41] })
  // Starts an hour or more after the first match ends, wherever the search put that one, so the
  // member is never on two courts at once.
  book(court.clay, hoursFromNow(6), { sides: [account.member], earliest: new Date(Date.parse(first.to) + 3_600_000) })

  book(court.clay, around(-3), { sides: [20, 21], prices: [10, 12] })
  book(court.hard, around(-3), { sides: [22] })
  book(court.indoor, around(-3), { type: 'doubles', sides: [pairIds[4]!, pairIds[5]!], prices: [20, 20] })

  const rich = 24
  // The ways to pay: one player covers the total from a wallet, two split it between cash and
  // wallet, one side of two has paid, and an invoice settles the booking without a payment row.
  const byWallet = book(court.clay, around(-1), { sides: [rich, opponent.once], ...paidFields(), watchers: [account.member] })
  pay(byWallet, 0, { wallet_id: walletOf(rich, 1)!.id, amount: byWallet.total })
  const halfInCash = book(court.hard, around(-1), { sides: [26, 25], ...paidFields() })
  pay(halfInCash, 0, { payment_fiskal: '1042-1-1' })
  pay(halfInCash, 1, { wallet_id: walletOf(25, 1)!.id })
  pay(book(court.indoor, around(-1), { sides: [29, 31], payment_user_id: account.cashier, payment_date: moment() }), 0)
  book(court.staffOnly, around(-1), { sides: [account.organiser, 37], payment_invoice: '1043-1-1', payment_user_id: account.cashier, payment_date: moment(), watchers: [account.member, 22] })

  const others = [
    [1, 8], [2, 9], [3, 10], [2, 12], [1, 13],
    [4, 14], [3, 15], [2, 16], [1, 17], [4, 18],
    [3, 19], [2, 20], [1, 21], [3, 12], [2, 14],
  ] as const
  // Members without another booking today: otherwise, some would play on two courts at the same time.
  const opponents = memberIds.filter(id => id > 52 && id !== cancelledOnce && id !== cancelledTwice)
  // Players 38 to 52 meet opponents from 53 up, so no one appears twice in this list. The hours
  // are only preferences, and taken slots move a match.
  for (const [i, [courtId, hour]] of others.entries()) {
    // Limits the day to 22 bookings. The count grows by at most one per turn, so the comparison
    // can't miss the limit. With all nine bookings above on today, 13 of this list are added.
    if (bookings.where(booking => dayOf(booking.from) === day()).length === 22) return
    book(courtId, onDay(0, hour), { sides: [38 + i, opponents[i]!], watchers: i % 4 === 0 ? [account.member] : [] })
  }
}

function seedMember() {
  const { member, cashier } = account
  book(court.clay, onDay(1, 18), { sides: [member, opponent.often] })
  book(court.hard, onDay(1, 9), { sides: [opponent.once, member] })
  book(court.indoor, onDay(1, 20), { type: 'doubles', sides: [pairIds[6]!, pair.member], created_by_id: personId.inManyClubs })
  book(court.clay, onDay(3, 17), { sides: [member] })
  // The court serves only to find a time and a price. The stored booking then has none.
  book(court.clay, onDay(4, 10), { sides: [member, 36] }).court_id = null

  const takenWeek = 6
  for (let week = 0; week < 19; week++) {
    // The same weekday and hour for 19 weeks. In the week with index 6, two other members hold the
    // slot, which leaves a gap in the series.
    const sides = week === takenWeek ? [39, 40] : [member]
    book(court.hard, onDay(5 + 7 * week, 19), { sides, ...(week !== takenWeek && { type: 'in_behalf', created_by_id: cashier }) })
  }

  // Twelve past bookings, five days apart. Indexes 2 and 8 are doubles, and 3, 7 and 11 have the
  // member alone. The other seven give three matches against `often`, three against `fourTimes`
  // and one against `once`. Every third booking, from index 0, stays unpaid; the others were paid
  // the next morning.
  for (let i = 0; i < 12; i++) {
    const partner = [opponent.often, opponent.fourTimes, opponent.once][i % 3]!
    const sides = i % 6 === 2 ? [pair.member, pairIds[6 + (i % 3)]!] : i % 4 === 3 ? [member] : [member, partner]
    book([1, 2, 3][i % 3]!, onDay(-3 - 5 * i, 17 + (i % 4)), { type: i % 6 === 2 ? 'doubles' : 'players', sides, ...(i % 3 && paidFields(2 + 5 * i)) })
  }
}

function addCategories() {
  const picture = media.add({ link: '/images/logo/T/b4472b.svg' })
  const add = (fields: Omit<CategoryRow, 'id' | 'club_id'>) => categories.add({ ...fields, club_id: 1 })
  // `seedOthers` picks from this array by index and matches its notes to it, so the order counts.
  return [
    add({ name: 'Turnir', description: 'Mečevi klupskih turnira', color: '#b4472b', is_paid: 1, image_id: picture.id }),
    add({ name: 'Održavanje', description: 'Uređenje podloge i linija', color: '#8a8f98', is_paid: 0, image_id: null }),
    add({ name: 'Rekreacija', description: 'Termini tvrtki i udruga', color: '#2f7d5b', is_paid: 0, image_id: null }),
  ]
}

function seedOthers() {
  // Bookings carry the whole category, with its image resolved, instead of an id.
  const marked = addCategories().map(category => ({ ...category, image: media.get(category.image_id) ?? null }))
  const special = (i: number): Plan => ({ type: 'special', category: marked[i % 3]!, is_paid: marked[i % 3]!.is_paid === 1, created_by_id: account.admin })
  const notes = ['Kvalifikacije', 'Valjanje terena', 'Večer radionice']
  for (let i = 0; i < 30; i++) {
    // Court, category and note all follow `i % 3`, so a category stays on one court. The length
    // alternates between one and two hours.
    book([4, 1, 3][i % 3]!, onDay(3 + i, 8 + (i % 4)), { ...special(i), hours: 1 + (i % 2), name: notes[i % 3]! })
  }

  book(court.staffOnly, onDay(1, 11), { type: 'guest', name: 'Gospođa Feldhofer', sides: [account.cashier, 31] })
  book(court.staffOnly, onDay(1, 13), { type: 'in_behalf', sides: [42], created_by_id: account.cashier })
  book(court.staffOnly, onDay(1, 15), { ...special(1), name: 'Zamjena mreže' })
  book(court.hard, onDay(1, 10), { sides: [43, 44], hours: 1.5 })
  book(court.clay, onDay(1, 8), { sides: [45, 46] })
  book(court.clay, onDay(1, 21), { sides: [47, 48] })
  book(court.hard, onDay(1, 13), { sides: [49, 51] })
  book(court.hard, onDay(1, 14, 30), { sides: [52, 53] })
  book(court.clay, onDay(-1, 18), { sides: [30, 32] })
  book(court.hard, onDay(-1, 19), { sides: [55] })

  // Two bookings of two hours each, for a member with the premium type.
  book(court.indoor, onDay(1, 10), { sides: [fullyBooked, 56], hours: 2 })
  book(court.indoor, onDay(3, 18), { sides: [fullyBooked, 57], hours: 2 })

  for (const clubId of [2, 3, 4, 5]) {
    const [first, second] = courts.where(row => row.club_id === clubId)
    // The first id of the club's 20 members, as in `memberIdsOf`: 72, 92, 112 and 132. The club
    // needs two courts.
    const guest = 72 + (clubId - 2) * 20
    book(first!.id, onDay(0, 18), { sides: [guest, guest + 1] })
    book(second!.id, onDay(1, 19), { sides: [guest + 2, guest + 3] })
    book(first!.id, onDay(1, 9), { sides: [guest + 4] })
  }
}

/** Ten cancelled bookings. The first three are those of `cancelledOnce` and `cancelledTwice`. */
function seedCancelled() {
  // Books `count` times, four days apart and starting six days ago, and returns only the latest
  // `cancelled` ones. The hour depends on the member: 12:00 for 62 and 11:00 for 64, so the two
  // don't compete for a slot.
  const past = (member: number, count: number, cancelled: number) =>
    Array
      .from({ length: count }, (_, i) =>
        book(court.hard, onDay(-6 - 4 * i, 10 + (member % 3)), { sides: [member], ...paidFields(5 + 4 * i) }))
      .slice(0, cancelled)
  const byPlayers = [...past(cancelledOnce, 4, 1), ...past(cancelledTwice, 7, 2)]
  const others = Array.from({ length: 7 }, (_, i) =>
    book(court.indoor, onDay(i < 4 ? 4 + i : -3 * i, 12), { sides: [58 + (i % 3), 20 + i] }))
  // The rows are cancelled only after all are booked, so each one held its slot during the search.
  // Cancelling happens at least five hours before the start and creation two days earlier, which
  // keeps the three times in order. The first five were cancelled by their player, the next three
  // by the cashier, and the last two name no one.
  for (const [i, booking] of [...byPlayers, ...others].entries()) {
    const cancelledAt = Math.min(hoursFromNow(-20 - 30 * i).getTime(), Date.parse(booking.from) - 5 * 3_600_000)
    booking.created_at = moment(new Date(cancelledAt - 2 * 86_400_000))
    booking.deleted_at = moment(new Date(cancelledAt))
    booking.canceled_by_id = i < 5 ? booking.sides[0]! : i < 8 ? account.cashier : null
  }
}

function seedTrainings() {
  // Day offsets from 15 down to -174 in steps of a week. Today is never among them, so a training
  // is either ahead or was paid at 08:00 on its day.
  const weeks = Array.from({ length: 28 }, (_, i) => 15 - 7 * i)
  for (const days of weeks) {
    book(court.indoor, onDay(days, 16), {
      type: 'school_group',
      sides: [account.trainer],
      school_group_id: group.a,
      ...(days < 0 && paidFields(-days)),
    })
  }
}

/**
 * Today comes first because its limit counts every booking of the day. The member's bookings
 * follow before the others can take their times.
 */
export function seedCalendar() {
  seedToday()
  seedMember()
  seedTrainings()
  seedOthers()
  seedCancelled()
}
