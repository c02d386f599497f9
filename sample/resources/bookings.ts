/*
 * Lists, creates, changes and cancels court bookings. A creation turns the requested times into
 * slots, adds one row per group of slots, then publishes the changed days and notifies the
 * players. An update takes exactly one of three paths, chosen by the keys in the body: watcher,
 * players or payment. Single and bulk deletion share `checkAndCancel`, and cancelled rows are told
 * apart by `deleted_at`. Sides hold team ids, so people are always reached through `playerIdsOf`
 * or the team.
 */
import { bookingSides, cancelBookings, checkCancelling, courtAndTime, courtOf, findSlots, isPlayer, notifyRemoved, priceOf, pricesPerSide, publishChanges, teamsFor, type BookingRequest } from '../booking'
import { dayOf, moment } from '../clock'
import { parseDay, spanOf } from '../courtDay'
import {
  anyOf, containsName, fail, failOnErrors, flag, idOf, idsOf, resource, routes, show, signedInUsers, textOrNull,
  type Body, type Call,
} from '../engine'
import { competitionFor } from '../matches'
import { notify } from '../notify'
import { isTrainer, membershipOf, peopleOf, person } from '../people'
import { portalClubId } from '../rights'
import { paymentsOf } from '../wallets'
import { displayName, playerIdsOf, teams, users } from '../tables/accounts'
import { bookings, bookingTypes, categories, plainBooking, type BookingRow, type BookingType } from '../tables/bookings'
import { courts } from '../tables/courts'
import { games } from '../tables/games'
import { reports } from '../tables/pupils'
import { trainingGroups } from '../tables/school'
import { showCategory } from './categories'
import { competitionOf, matchOf, mayBookMatch } from './games'
import { showPayment } from './money'
import { showEntry } from './schedule'
import { teamResource } from './teams'
import { clubMember, walletsFor } from './users'

function creatorOf(booking: BookingRow) {
  const user = users.get(booking.created_by_id)
  if (!user) return null
  // Copies just three fields per club, so anything else in the creator's club status stays out of
  // the answer.
  const status = Object.entries(user.club_status)
    .map(([id, entry]) => [id, { type: entry?.type, cashier: entry?.cashier, admin: entry?.admin }])
  return { id: user.id, display_name: displayName(user), club_member: Object.fromEntries(status) }
}

/** The fields of a booking that its slots in a court's day also contain. */
export const showOnSlot = (booking: BookingRow) => ({
  id: booking.id,
  from: booking.from,
  type: booking.type,
  name: booking.name,
  category: booking.category,
  competition: competitionOf(booking.game_id),
  created_by: creatorOf(booking),
  is_paid: booking.is_paid,
  payment_invoice: booking.payment_invoice,
})

/** All players of a booking. For a training, its group comes first. */
export function bookedPeople(booking: BookingRow) {
  const group = trainingGroups.get(booking.school_group_id)
  const people = playerIdsOf(booking.sides).flatMap(id => {
    const user = users.get(id)
    // Players without a user row are skipped, which is also what allows the `!` after
    // `person(id)`.
    return user ? [{ ...person(id)!, membership: membershipOf(user, booking.club_id)?.name ?? '' }] : []
  })
  // The group takes the shape of a person, but its `id` is that of a training group and may equal
  // a player's id in the same list.
  return group ? [{ id: group.id, display_name: group.name, image: group.image, membership: '' }, ...people] : people
}

/**
 * Keyed by user id: report 7 of user 3 gives `{ 3: { id: 7 } }`. If a user had several reports for
 * the booking, the last one would win.
 */
const reportIds = ({ id }: BookingRow) =>
  Object.fromEntries(reports.where(report => report.reservation_id === id).map(report => [report.user_id, { id: report.id }]))

/** A side, with the wallets and memberships of its players, which are needed to charge them. */
function showSide(teamId: number, call: Call) {
  const team = teams.need(teamId)
  const side = show(teamResource, team, call) as { players: { id: number }[] }
  const players = side.players.map(player => {
    const user = users.need(player.id)
    // Looks up the membership in the club of the request, while `bookedPeople` uses the club of
    // the booking.
    const name = membershipOf(user, call.clubId)?.name
    return { ...player, wallets: walletsFor(call, user), club_member: clubMember(user), memberships: name ? [{ name }] : [], membership: name ?? '' }
  })
  return { ...side, players }
}

/**
 * Takes a comma-separated list, of which one match is enough. Each id is tried both as a side and
 * as a player, so "5" finds bookings with side 5 and those where user 5 plays in a team.
 */
const playsFor = (value: string) => {
  const ids = value.split(',').map(Number)
  return (booking: BookingRow) => ids.some(id => booking.sides.includes(id) || isPlayer(booking, id))
}

/**
 * Takes "first,last" and compares days as strings. Without a last day the range has no end, and an
 * empty first day excludes nothing. `includesLast` decides whether bookings on the last day itself
 * count.
 */
const inDays = (value: string, includesLast: boolean) => {
  const [first = '', last = ''] = value.split(',')
  return ({ from }: BookingRow) => dayOf(from) >= first && (!last || dayOf(from) < last || (includesLast && dayOf(from) === last))
}

/** Whether the query is for a group's latest trainings, up to now. */
const isRecentTrainings = (call: Call) => Boolean(call.filters.school_group_id && call.limit && !call.sort.length)

resource<BookingRow>({
  paths: ['reservation'],
  table: bookings,
  // Two parts depend on the case: `school_performances` appears only for bookings with a training
  // group, and the fields of `showEntry` only in answers to requests that send `watcher`. The
  // latter are spread last, so they replace fields of the same name above.
  show: (booking, call) => ({
    ...showOnSlot(booking),
    court: courtOf(booking),
    to: booking.to,
    players: booking.sides.map(id => showSide(id, call)),
    prices: booking.prices,
    payment_note: booking.payment_note,
    payment_user: person(booking.payment_user_id),
    payment_date: booking.payment_date,
    created_at: booking.created_at,
    game: matchOf(booking.game_id, call),
    watchers: peopleOf(booking.watchers),
    school_group_id: booking.school_group_id,
    ...(booking.school_group_id && { school_performances: reportIds(booking) }),
    deleted_at: booking.deleted_at,
    canceled_by: person(booking.canceled_by_id),
    ...(call.body.watcher !== undefined && showEntry(booking, call)),
  }),
  include: { payments: booking => paymentsOf(booking).map(showPayment) },
  // Chooses the rows before the filters below apply. A request sees either cancelled or active
  // bookings, never both. Only a `club` filter or the portal's club lifts the limit to the club of
  // the request.
  rows(call) {
    const canceled = call.filters.canceled === 'true'
    const everywhere = Boolean(call.filters.club) || call.clubId === portalClubId
    const rows = bookings.where(booking => (booking.deleted_at !== null) === canceled && (everywhere || booking.club_id === call.clubId))
    if (!isRecentTrainings(call)) return rows
    // Sorts upwards and cuts from the end, so the newest trainings remain, oldest first: with a
    // limit of 3, trainings 1 to 5 give 3, 4, 5. `isRecentTrainings` has ruled out a limit of 0,
    // for which `slice(-0)` would return all rows.
    return rows
      .filter(({ school_group_id, from }) => call.filters.school_group_id!.split(',').includes(String(school_group_id)) && from <= moment())
      .sort((a, b) => (a.from < b.from ? -1 : 1))
      .slice(-call.limit!)
  },
  filter: {
    player: playsFor,
    team: anyOf(booking => booking.sides),
    court: anyOf(booking => booking.court_id),
    // A booking stores a copy of its category, made by `createBookings`. The filter therefore
    // compares the name from the time of booking, even if the category was renamed since.
    category: value => ({ category }) => (value === 'all' ? category !== null : (category as Body | null)?.name === value),
    name: containsName(({ name, created_by_id }) => [name, person(created_by_id)?.display_name ?? '']),
    // `from` and `to` both include their own day, unlike `active_between`, which leaves out its
    // last day.
    from: value => ({ from }) => dayOf(from) >= value,
    to: value => ({ from }) => dayOf(from) <= value,
    active_between: value => inDays(value, false),
    school_group_id: anyOf(booking => booking.school_group_id),
  },
  order: 'from,id',
  unpaged: call => Boolean(call.filters.school_group_id),

  may: {
    create: signedInUsers,
    // Goes together with the branches of `update`, which test the same keys in the same order.
    // Payment fields are reached only without a watcher and without `players`, so only staff can
    // change them. If the two drift apart, a player's request could reach `paymentFields`.
    update: (booking, call) =>
      Boolean(call.body.watcher) || call.isStaff(booking.club_id) ||
      ('players' in call.body && (isPlayer(booking, call.me.id) || call.isMe(booking.created_by_id))),
    delete: signedInUsers,
  },
  defaults: call => ({ ...plainBooking(), club_id: call.clubId, court_id: null, from: '', to: '' }),
  // One request can add several rows, so `createBookings` adds them itself instead of calling
  // `_save`. The answer shows the first.
  create: (_save, call) => createBookings(call),
  update(booking, save, call) {
    if (booking.deleted_at) fail(409, { hr: 'Rezervacija je otkazana.', en: 'This booking is cancelled.' })
    if (call.body.watcher) toggleWatcher(booking, idOf(call.body.watcher))
    else if ('players' in call.body) changePlayers(booking, call)
    else save(paymentFields(booking, call))
  },
  // `_remove` isn't called: the booking is cancelled by the same steps as in `deleteMany`.
  delete: (booking, _remove, call) => checkAndCancel([booking], call),
})

/**
 * A known type in the request wins. Anything else falls back silently, to a training if a group id
 * was sent and otherwise to a normal booking by players.
 */
function typeIn(call: Call): BookingType {
  const { type, group } = call.body
  return bookingTypes.find(known => known === type) ?? (idOf(group) ? 'school_group' : 'players')
}

/** The match for which the court is booked. */
function matchToBook(call: Call) {
  if (!call.body.game) return
  const game = games.need(Number(call.body.game))
  return mayBookMatch(game, call) ? game : fail(403, { hr: 'Ovaj meč igraju drugi.', en: 'This match is played by others.' })
}

/** The training group in the request. Ignores groups of other clubs. */
const groupToBook = ({ body }: Call, clubId: number) =>
  trainingGroups.first(({ id, club_id }) => id === idOf(body.group) && club_id === clubId)

function createBookings(call: Call): BookingRow {
  const { body } = call
  const court = courts.need(idOf(body.court_id) ?? 0)
  // Anything but an array counts as no times, and entries that aren't numbers are dropped: times
  // "3" and "x" give `[3]`.
  const times = (Array.isArray(body.times) ? body.times : []).map(slot => Number((slot as Body).time)).filter(Number.isFinite)
  if (!times.length) failOnErrors({ times: [{ hr: 'Odaberite termin.', en: 'Choose a time.' }] })
  const game = matchToBook(call)
  // For a match the sides come from the match, and `players` in the request is ignored.
  const teamIds = game ? bookingSides(game) : teamsFor(idsOf(body.players))
  const type = game && competitionFor(game).isDoubles(game) ? 'doubles' : typeIn(call)
  // Without players, the booker becomes the only side, except for matches and special bookings,
  // whose sides may stay empty. `repeat` is cut to a whole number from 0 to 52: "3.7" gives 3, 80
  // gives 52, and -2 or text gives 0.
  const request: BookingRequest = {
    court,
    day: parseDay(body.date),
    times,
    type,
    sides: teamIds.length || game || type === 'special' ? teamIds : [call.me.id],
    repeat: Math.min(Math.max(Math.floor(Number(body.repeat)) || 0, 0), 52),
    weeksApart: flag(body, 'every_other_week', undefined) ? 2 : 1,
  }
  const category = categories.get(idOf(body.category))
  const group = type === 'school_group' ? groupToBook(call, court.club_id) : undefined
  // Each group of slots becomes a booking with its own time span and price, while sides, type,
  // name and category are the same for all. A category whose `is_paid` is 1 makes the bookings
  // paid from the start.
  const created = findSlots(request, call).map(slots => {
    const total = priceOf(slots, court, call)
    return bookings.add({
      ...plainBooking(),
      ...spanOf(slots),
      club_id: court.club_id,
      court_id: court.id,
      type,
      name: String(body.name ?? ''),
      category: category ? showCategory(category) : null,
      sides: request.sides,
      total,
      prices: pricesPerSide(total, request.sides),
      is_paid: category?.is_paid === 1,
      created_by_id: call.me.id,
      game_id: game?.id ?? null,
      school_group_id: group?.id ?? null,
    })
  })
  publishChanges(court.club_id, created.map(({ from }) => dayOf(from)))
  // All new rows have the same sides, so the players of the first stand for all, and one notice
  // covers the whole series.
  notifyPlayers(created, call, playerIdsOf(created[0]!.sides))
  return created[0]!
}

/** Notifies players whom another user added to a booking. */
function notifyPlayers(rows: BookingRow[], call: Call, playerIds: number[]) {
  const [first] = rows
  if (!first) return
  const several = rows.length > 1
  // Decides the kind of notice: players are "added" to a booking in which the booker plays too,
  // and otherwise get a "new" one. For 4 rows the text names the first and adds "and 3 more".
  const withBooker = isPlayer(first, call.me.id)
  const name = several ? 'NewMultipleReservation' : 'NewReservation'
  const nameWithBooker = several ? 'AddedToMultipleReservations' : 'AddedToReservation'
  notify(withBooker ? nameWithBooker : name, playerIds, {
    message: {
      hr: `${courtAndTime(first)}${several ? ` i još ${rows.length - 1}` : ''}`,
      en: `${courtAndTime(first)}${several ? ` and ${rows.length - 1} more` : ''}`,
    },
    link: '/reservation',
    from: call.me.id,
    club: first.club_id,
  })
}

function changePlayers(booking: BookingRow, call: Call) {
  // Must be read before `sides` changes, since the payment check and both notices compare the old
  // players with the new ones.
  const before = playerIdsOf(booking.sides)
  const { body } = call
  if (idOf(body.group) && !isTrainer(call, booking.club_id) && !call.isStaff(booking.club_id)) fail(403, { hr: 'Treninge rezerviraju treneri.', en: 'Trainings are booked by trainers.' })
  const sides = teamsFor(idsOf(body.players), booking.sides)
  const after = playerIdsOf(sides)
  // Removing a player would raise the price for players who have already paid, and they can't be charged again.
  if (paymentsOf(booking).length && before.some(id => !after.includes(id))) {
    fail(409, { hr: 'Rezervacija je djelomično plaćena. Prvo stornirajte uplatu.', en: 'Part of this booking is paid. Reverse the payment first.' })
  }
  booking.sides = sides
  // The total stays as it was when booked; only its split among the sides is computed again.
  booking.prices = pricesPerSide(booking.total, sides)
  // Without `group` in the request, the training group stays. An empty group, or one of another
  // club, removes it and turns a training back into a booking by players; other types keep theirs.
  if ('group' in body) {
    const group = groupToBook(call, booking.club_id)
    booking.school_group_id = group?.id ?? null
    if (group) booking.type = 'school_group'
    else if (booking.type === 'school_group') booking.type = 'players'
  }
  publishChanges(booking.club_id, [dayOf(booking.from)])
  // Only differences are announced: if players 1 and 2 become 2 and 3, then 3 hears of being
  // added, 1 of being removed, and 2 gets neither notice.
  notifyPlayers([booking], call, after.filter(id => !before.includes(id)))
  notifyRemoved(booking, before.filter(id => !after.includes(id)), call.me.id)
}

function toggleWatcher(booking: BookingRow, userId: number | null) {
  const visitor = users.get(userId) ?? fail(422, 'No such user')
  const isComing = !booking.watchers.includes(visitor.id)
  // The same request adds and removes: for watchers `[4]`, user 9 gives `[4, 9]`, and sending 9
  // again gives `[4]`. Only coming is announced to the players.
  booking.watchers = isComing ? [...booking.watchers, visitor.id] : booking.watchers.filter(id => id !== visitor.id)
  if (!isComing) return
  notify('WatcherAnnounced', playerIdsOf(booking.sides), {
    message: {
      hr: `${displayName(visitor)} dolazi gledati vaš meč: ${courtAndTime(booking)}`,
      en: `${displayName(visitor)} comes to watch your match: ${courtAndTime(booking)}`,
    },
    link: '/reservation',
    from: visitor.id,
    club: booking.club_id,
  })
}

function paymentFields(booking: BookingRow, call: Call): Partial<BookingRow> {
  // Tells a missing key from an empty value: a key that isn't sent keeps the stored text, while
  // one sent without usable text clears it to null.
  const read = <K extends 'payment_invoice' | 'payment_note'>(key: K) => textOrNull(call.body, key, booking[key]) ?? (key in call.body ? null : booking[key])
  const is_paid = flag(call.body, 'is_paid', booking.is_paid) ?? booking.is_paid
  const payment_invoice = read('payment_invoice')
  // A paid flag or an invoice is enough to count as settled. Each save of a settled booking then
  // records the current user and time, even if only the note changed; otherwise both are cleared.
  const settled = is_paid || payment_invoice !== null
  return {
    is_paid,
    payment_invoice,
    payment_note: read('payment_note'),
    payment_user_id: settled ? call.me.id : null,
    payment_date: settled ? moment() : null,
  }
}

/**
 * Checks all bookings before it cancels the first, so one that fails the check leaves the whole
 * selection untouched. Bookings that are already cancelled are passed over without an error.
 */
function checkAndCancel(rows: BookingRow[], call: Call) {
  const active = rows.filter(booking => !booking.deleted_at)
  for (const booking of active) checkCancelling(booking, call)
  cancelBookings(active, call)
}

routes({
  'POST v2/reservation/deleteMany': call => {
    checkAndCancel(idsOf(call.body.reservations).map(id => bookings.need(id)), call)
    return {}
  },
})
