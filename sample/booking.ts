import { dayOf, moment, now, onDay } from './clock'
import { momentAt, slotsWithMemberPrices, type Slot } from './courtDay'
import type { Call } from './engine/call'
import { fail } from './engine/failure'
import { managesMatch } from './matches'
import { notify } from './notify'
import { isTrainer, membershipOf } from './people'
import { publish } from './realtime'
import { portalClubId } from './rights'
import { paymentsOf, refund, roundToCents } from './wallets'
import { playerIdsOf, teams, type UserRow } from './tables/accounts'
import { bookings, type BookingRow, type BookingType } from './tables/bookings'
import { clubs, surfaces, type MembershipTypeRow } from './tables/clubs'
import { courts, type CourtRow } from './tables/courts'
import { games, type GameRow } from './tables/games'
import { firstGroup, trainingGroups } from './tables/school'

/** The price of a slot after the membership's discount. */
export function discounted(price: number, membership: MembershipTypeRow | undefined) {
  const amount = membership?.discount_amount ?? 0
  if (!membership?.has_discount) return price
  return Math.max(0, membership.discount_type === 2 ? Math.round(price - (price / 100) * amount) : price - amount)
}

/** Splits an amount evenly. The parts differ by at most a cent and add up to the total. */
export function splitEvenly(total: number, sides: number) {
  const cents = Math.round(total * 100)
  return Array.from({ length: sides }, (_, i) => (Math.floor(cents / sides) + (i < cents % sides ? 1 : 0)) / 100)
}

/** Splits the price by players: a pair pays for two. */
export function pricesPerSide(total: number, sides: number[]) {
  const playerCounts = sides.map(id => teams.get(id)?.players.length ?? 1)
  const parts = splitEvenly(total, playerCounts.reduce((sum, size) => sum + size, 0))
  return playerCounts.map(size => roundToCents(parts.splice(0, size).reduce((sum, part) => sum + part, 0)))
}

const hoursOf = ({ from, to }: Pick<BookingRow, 'from' | 'to'>) => (Date.parse(to) - Date.parse(from)) / 3_600_000

/** Hours of bookings that haven't ended, with this team as the first side. */
const activeHours = (teamId: number, clubId: number) =>
  bookings
    .where(booking =>
      !booking.deleted_at
      && booking.club_id === clubId
      && booking.sides[0] === teamId
      && Date.parse(booking.to) > now().getTime())
    .reduce((hours, booking) => hours + hoursOf(booking), 0)

export interface BookingRequest {
  court: CourtRow
  day: string
  /** Time codes in any order. All slots from the first to the last are booked. */
  times: number[]
  type: BookingType
  sides: number[]
  /** The number of further bookings. */
  repeat: number
  /** Weeks between two bookings. */
  weeksApart: number
}

/** The slots from the first time to the last, or the reason why they can't be booked. */
function findSpan({ court, times }: BookingRequest, day: string, call: Call): Slot[] | 'taken' | 'closed' {
  const [first, last] = [Math.min(...times), Math.max(...times)]
  const slots = slotsWithMemberPrices(call, court, day).filter(({ time }) => time >= first && time <= last)
  if (slots[0]?.time !== first || slots.at(-1)?.time !== last) return 'closed'
  return slots.some(({ booking }) => booking) ? 'taken' : slots
}

/** Whether a user may book in a club. Blocked users may not. If the club confirms new members, only members may. */
export function mayBookIn(user: UserRow | undefined, clubId: number) {
  const status = user?.club_status[clubId]?.type
  return status === 'member' || (status !== 'blocked' && clubs.need(clubId).validate_user !== 1)
}

/** Fails if the user may not make this type of booking. Returns whether the limits of their membership apply. */
function checkRights({ court, type }: BookingRequest, call: Call) {
  if (call.isStaff(court.club_id)) return false
  if (!mayBookIn(call.me, court.club_id)) fail(403, 'akoEliteRezerviratiTereneMorateSePrijavitiUKlub')
  if (type === 'school_group') {
    if (!isTrainer(call, court.club_id)) fail(403, { hr: 'Treninge rezerviraju treneri.', en: 'Trainings are booked by trainers.' })
    return false
  }
  if (type === 'in_behalf' || type === 'guest' || type === 'special') fail(403, { hr: 'Ovakvu rezervaciju unosi samo osoblje kluba.', en: 'Only the club’s staff make such a booking.' })
  if (!court.is_active) fail(403, { hr: 'Ovaj je teren zatvoren.', en: 'This court is closed.' })
  if (!court.member_reservation) fail(403, { hr: 'Ovaj teren rezervira samo osoblje kluba.', en: 'Only the club’s staff book this court.' })
  return true
}

/** The slots to book, one list per day. Repeats on which the court is taken or closed are left out. */
export function findSlots(request: BookingRequest, call: Call): Slot[][] {
  const hasLimits = checkRights(request, call)
  const membership = membershipOf(call.me, request.court.club_id)
  const first = findSpan(request, request.day, call)
  if (first === 'closed') return fail(422, { hr: 'U to vrijeme teren ne radi.', en: 'The court is closed at that time.' })
  if (first === 'taken') return fail(409, 'naalostTerminJeUMeuvremenuRezerviran')
  if (hasLimits && now().getTime() - first[0]!.from.getTime() >= 60_000) fail(409, { hr: 'Termin je već počeo.', en: 'This time has already started.' })
  if (hasLimits && membership && request.day > dayOf(onDay(membership.max_reservation_span))) fail(403, { hr: 'Vaše članstvo ne dopušta rezervaciju toliko dana unaprijed.', en: 'Your membership does not let you book that far ahead.' })

  const start = momentAt(request.day, 0)
  const repeats = Array.from({ length: request.repeat }, (_, i) => {
    const day = new Date(start.getFullYear(), start.getMonth(), start.getDate() + 7 * request.weeksApart * (i + 1))
    return findSpan(request, dayOf(day), call)
  })
  const found = [first, ...repeats.filter(slots => typeof slots !== 'string')]
  if (hasLimits && membership?.max_reservation_per_period && request.sides[0] === call.me.id) {
    const requestedHours = found.reduce((hours, slots) =>
      hours + hoursOf({ from: moment(slots[0]!.from), to: moment(slots.at(-1)!.to) }), 0)
    if (activeHours(call.me.id, request.court.club_id) + requestedHours > membership.max_reservation_per_period_days) fail(422, 'Player has too many reservations')
  }
  return found
}

/** The price of the slots for the user who books them. */
export function priceOf(slots: Slot[], court: CourtRow, call: Call) {
  const membership = call.clubId === portalClubId ? undefined : membershipOf(call.me, court.club_id)
  return slots.reduce((sum, { price }) => sum + discounted(price, membership), 0)
}

export const isPlayer = (booking: BookingRow, userId: number) => playerIdsOf(booking.sides).includes(userId)

export function checkCancelling(booking: BookingRow, call: Call) {
  if (call.isStaff(booking.club_id) || managesMatch(games.get(booking.game_id), call)) return
  const untilStart = Date.parse(booking.from) - now().getTime()
  const isFormerTrainer = booking.type === 'school_group' && !isTrainer(call, booking.club_id)
  if (!isPlayer(booking, call.me.id) || isFormerTrainer || untilStart <= 0) fail(403, 'nijeMogueOtkazatiRezervaciju')
  const notice = membershipOf(call.me, booking.club_id)?.reservation_cancelable ?? 0
  if (Math.trunc(untilStart / 3_600_000) >= notice) return
  fail(403, { hr: `Otkazati se može najkasnije ${notice} h prije početka.`, en: `It can be cancelled until ${notice} h before the start.` })
}

/** The description of a booking in notifications. */
export const courtAndTime = ({ court_id, from }: BookingRow) =>
  `${courts.get(court_id)?.name ?? ''}, ${new Date(from).toLocaleString('hr', { day: 'numeric', month: 'numeric', hour: 'numeric', minute: '2-digit' })}`

/** The players of a booking and, for a training, the pupils of its group. */
export const participantsOf = ({ sides, school_group_id }: BookingRow) =>
  [...playerIdsOf(sides), ...trainingGroups.get(school_group_id)?.pupils ?? []]

/** Cancels bookings and refunds payments from wallets. Doesn't touch cash payments: staff return the money and record that. */
export function cancelBookings(rows: BookingRow[], call: Call) {
  for (const booking of rows) {
    booking.deleted_at = moment()
    booking.canceled_by_id = call.me.id
    for (const payment of paymentsOf(booking)) if (payment.wallet_id !== null) refund(payment, call.me.id)
    notify('ReservationCanceled', participantsOf(booking), {
      message: { hr: `Otkazano: ${courtAndTime(booking)}`, en: `Cancelled: ${courtAndTime(booking)}` },
      link: '/reservation',
      from: call.me.id,
      club: booking.club_id,
    })
  }
  for (const clubId of new Set(rows.map(booking => booking.club_id))) {
    publishChanges(clubId, rows.filter(booking => booking.club_id === clubId).map(({ from }) => dayOf(from)))
  }
}

/** Notifies players who are no longer on a booking. */
export const notifyRemoved = (booking: BookingRow, playerIds: number[], from?: number) => notify('ReservationCanceled', playerIds, {
  message: { hr: `Više niste na rezervaciji: ${courtAndTime(booking)}`, en: `You are no longer on the booking: ${courtAndTime(booking)}` },
  link: '/reservation',
  from,
  club: booking.club_id,
})

/** The player who made the booking, or else the first player. */
function ownerOf(booking: BookingRow) {
  const players = playerIdsOf(booking.sides)
  return players.find(id => id === booking.created_by_id) ?? players[0]
}

/** The players of a booking without this user. If a training would lose its last trainer, another trainer of the group takes over. */
function playersWithout(userId: number, booking: BookingRow) {
  const others = playerIdsOf(booking.sides).filter(id => id !== userId)
  const trainers = trainingGroups.get(booking.school_group_id)?.trainers ?? []
  return others.length ? others : trainers.filter(id => id !== userId).slice(0, 1)
}

/**
 * Removes a deleted user from their upcoming bookings. Their own bookings are cancelled, except trainings that another
 * trainer can take over. On other players' bookings they are removed, unless something is paid already.
 */
export function releaseBookings(userId: number, call: Call) {
  const upcoming = bookings.where(booking => !booking.deleted_at && Date.parse(booking.from) > now().getTime() && isPlayer(booking, userId))
  const isOwn = (booking: BookingRow) =>
    booking.type === 'school_group' ? !playersWithout(userId, booking).length : ownerOf(booking) === userId
  for (const booking of upcoming.filter(booking => !isOwn(booking) && !booking.is_paid && !paymentsOf(booking).length)) {
    booking.sides = teamsFor(playersWithout(userId, booking), booking.sides)
    booking.prices = pricesPerSide(booking.total, booking.sides)
    publishChanges(booking.club_id, [dayOf(booking.from)])
  }
  cancelBookings(upcoming.filter(isOwn), call)
}

/** The sides of a booking for a match. Empty until both are known, so that the first one doesn't owe the whole price. */
export const bookingSides = ({ sides }: GameRow) => (sides.length === 2 ? sides : [])

/**
 * Sets the sides of a match and of its bookings. Players who no longer play get back what their wallet paid. `by` is
 * the user who selects the sides, if they don't follow from a result or a draw.
 */
export function setSides(game: GameRow, sides: number[], by?: number) {
  game.sides = sides
  // Past bookings keep their players: if the match wasn't played then, it gets a new booking.
  const upcoming = bookings.where(({ game_id, deleted_at, from }) =>
    game_id === game.id && !deleted_at && dayOf(from) >= dayOf(now()))
  for (const booking of upcoming) {
    const before = playerIdsOf(booking.sides)
    booking.sides = bookingSides(game)
    booking.prices = pricesPerSide(booking.total, booking.sides)
    const hasLeft = (userId: number) => !playerIdsOf(sides).includes(userId)
    const obsolete = paymentsOf(booking).filter(({ user_id }) => hasLeft(user_id))
    if (obsolete.length) booking.is_paid = false
    for (const payment of obsolete) if (payment.wallet_id !== null) refund(payment, payment.receiver_id)
    publishChanges(booking.club_id, [dayOf(booking.from)])
    notify('NewReservation', playerIdsOf(booking.sides).filter(id => !before.includes(id)), { message: courtAndTime(booking), link: '/reservation', from: by, club: booking.club_id })
    notifyRemoved(booking, before.filter(hasLeft), by)
  }
}

/** Makes all screens that show the club's courts on these days reload them. */
export const publishChanges = (clubId: number, days: string[]) =>
  new Set(days).forEach(day => publish(`courts.${clubId}.${day}`, 'NewReservationCreated'))

/**
 * The teams for the ids in a request. Two users who are already on the booking as a pair stay a pair. Ids of training
 * groups are skipped.
 */
export function teamsFor(ids: number[], currentIds: number[] = []) {
  const pairs = currentIds
    .map(id => teams.get(id))
    .filter(team => team !== undefined && team.players.length > 1 && team.players.every(id => ids.includes(id)))
  const sides = ids.filter(id => id < firstGroup).map(id => pairs.find(pair => pair!.players.includes(id))?.id ?? id)
  for (const id of sides) if (!teams.get(id)) fail(422, 'No such player', { players: ['No such player'] })
  return [...new Set(sides)]
}

export function courtOf(booking: BookingRow) {
  const court = courts.get(booking.court_id)
  if (!court) return null
  const { id, name, logo, city } = clubs.need(court.club_id)
  return { id: court.id, name: court.name, surface: surfaces.get(court.surface_id) ?? null, club: { id, name, logo, city } }
}
