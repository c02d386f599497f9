import { now } from './clock'
import type { Call } from './engine/call'
import { isBlocked, portalClubId } from './rights'
import { displayName, playerIdsOf, teams, trainerOffers, userMemberships, users, type TeamRow, type UserRow } from './tables/accounts'
import { bookings } from './tables/bookings'
import { membershipTypes } from './tables/clubs'

/** The short form of a user in other records. */
export function person(userId: number | null | undefined) {
  const user = users.get(userId)
  return user ? { id: user.id, display_name: displayName(user), image: user.image } : null
}

export const ageOf = (user: UserRow) => {
  if (!user.birth_date) return now().getFullYear() - user.birthyear
  const born = new Date(user.birth_date)
  const birthdayPassed = now() >= new Date(now().getFullYear(), born.getMonth(), born.getDate())
  return now().getFullYear() - born.getFullYear() - (birthdayPassed ? 0 : 1)
}

/** The user's age range, such as "30-40". */
export function ageRangeOf(user: UserRow) {
  const decade = Math.floor(ageOf(user) / 10) * 10
  return `${decade}-${decade + 10}`
}

/** True for operators, and for administrators of one of the user's clubs. */
export const administers = (call: Call, user: UserRow) =>
  call.isOperator || Object.keys(user.club_status).some(clubId => call.isAdministrator(Number(clubId)))

/** True for the user and their parents. */
export const isSelfOrParent = (call: Call, userId: number) => call.isMe(userId) || Boolean(call.user?.children.includes(userId))

/** A trainer's offer in a club. In the portal: their offer in any club, preferably an available one. */
export function offerIn(clubId: number, userId: number) {
  const offers = trainerOffers.where(offer => offer.user_id === userId && (clubId === portalClubId || offer.club_id === clubId))
  return offers.find(({ available }) => available) ?? offers[0]
}

/** Whether the user is a trainer in this club. Blocked users aren't. */
export const isTrainer = (call: Call, clubId: number) =>
  !isBlocked(call.user, clubId) && trainerOffers.first(offer => call.isMe(offer.user_id) && offer.club_id === clubId) !== undefined

/** The phone number, or null if the caller may not see it. Members see each other's numbers unless hidden. A trainer can show it to all. */
export function phoneFor(call: Call, user: UserRow) {
  const offered = trainerOffers.first(offer => offer.user_id === user.id && offer.show_phone === 1) !== undefined
  const amongMembers = call.clubId !== portalClubId
    && call.isMember()
    && call.clubId in user.club_status
    && !user.hidden_fields.hide_my_phone
  return offered || amongMembers || call.isMe(user.id) || administers(call, user) ? user.phone : null
}

const basicMembership = (clubId: number) => membershipTypes.first(type => type.club_id === clubId && type.basic === 1)

/** A member's membership type in a club: their own, or else the basic one. */
export function membershipOf(user: UserRow, clubId: number) {
  if (user.club_status[clubId]?.type !== 'member') return
  const own = userMemberships.where(link => link.user_id === user.id).map(link => membershipTypes.get(link.membership_id))
  return own.find(type => type?.club_id === clubId) ?? basicMembership(clubId)
}

export const playersOf = (team: TeamRow) => team.players.map(id => users.get(id)).filter(user => user !== undefined)

/** The team's name, or its players' names if it has none. */
export function teamName(team: TeamRow) {
  const players = playersOf(team)
  return team.display_name || (players.length === 1 ? displayName(players[0]!) : players.map(player => player.last_name).join(' / '))
}

/** The team's rank by rating, among singles players or among pairs; 0: not ranked. Without a club: the rank in all clubs. */
export function rankOf(call: Call, team: TeamRow, clubId?: number) {
  const ranks = call.cached(`ranks of ${team.players.length} in ${clubId}`, () => {
    const rating = (other: TeamRow) => (clubId === undefined ? other.rating : other.club_ratings[clubId])
    const ranked = teams.where(other =>
      !other.deleted_at && other.players.length === team.players.length && rating(other) !== undefined &&
      playersOf(other).every(player => !player.deleted_at && (clubId === undefined || player.club_status[clubId]?.type === 'member')))
    return new Map(ranked.sort((a, b) => rating(b)! - rating(a)!).map((other, i) => [other.id, i + 1]))
  })
  return ranks.get(team.id) ?? 0
}

/** The ten people with whom a user plays most, including the partners of their pairs. */
export function frequentPartners(user: UserRow) {
  const together = [
    ...teams.where(team => !team.deleted_at && team.players.length === 2 && team.players.includes(user.id)).map(team => team.players),
    ...bookings.where(booking => !booking.deleted_at).map(({ sides }) => playerIdsOf(sides)).filter(players => players.includes(user.id)),
  ]
  const times = new Map<number, number>()
  for (const id of together.flat()) if (id !== user.id) times.set(id, (times.get(id) ?? 0) + 1)
  const mostFirst = [...times].sort(([, a], [, b]) => b - a)
  return mostFirst.map(([id]) => users.get(id)).filter(partner => partner && !partner.deleted_at).slice(0, 10) as UserRow[]
}

export const peopleOf = (ids: number[]) => ids.map(person).filter(found => found !== null)
