/*
 * Manages clubs with their membership types, member roles and weather stops, and serves the lists
 * of surfaces, sports and media. A new club gets a basic membership type and its owner as
 * administrator in the same step, and `keepOneBasic` keeps one basic type through later changes.
 * Updates of a club split into weather requests, which staff may send, and all others, which need
 * an administrator. Role changes have their own route, which checks every change before it applies
 * the first.
 */
import { participantsOf } from '../booking'
import { day, dayOf } from '../clock'
import {
  administrators, bit, byDistance, contains, fail, flag, idOf, idsOf, number, numberOrNull, oneOf, onlyIf, picture,
  publicRoutes, resource, routes, show, showAll, signedInUsers, text,
  type Body, type Call, type Field,
} from '../engine'
import { joinClub, requireOtherAdministrator, setClubStatus } from '../members'
import { notify } from '../notify'
import { person } from '../people'
import { storePicture } from '../pictures'
import { leaveSchool } from '../school'
import { noClubStatus, userMemberships, users, type UserRow } from '../tables/accounts'
import { bookings } from '../tables/bookings'
import { clubs, media, membershipTypes, plainClub, plainMembership, sports, surfaces, type ClubRow, type MediaRow, type MembershipTypeRow, type SportRow, type SurfaceRow } from '../tables/clubs'
import { courts, workingHours } from '../tables/courts'

export const membershipTypeResource = resource<MembershipTypeRow>({
  paths: ['club/:club_id/membership'],
  table: membershipTypes,
  show: type => ({ ...type, hasDiscount: type.has_discount }),
  unpaged: true,
  order: 'id',
  may: { create: administrators, update: administrators, delete: administrators },
  fields: {
    name: text,
    price: number,
    description: text,
    max_reservation_span: number,
    is_reservation_cancelable: flag,
    reservation_cancelable: numberOrNull,
    max_reservation_per_period: flag,
    max_reservation_per_period_days: number,
    has_discount: flag,
    discount_type: oneOf(1, 2, null),
    discount_amount: numberOrNull,
  },
  required: ['name'],
  defaults: call => ({ ...plainMembership(), club_id: call.clubId, name: '' }),
  create(save) {
    const type = save()
    // Runs after saving because it reads the types from the table. A club's first type thereby
    // becomes the basic one, while a later one leaves the current basic type in place.
    keepOneBasic(type.club_id)
    return type
  },
  update(type, save, call) {
    save()
    // `basic` isn't among the fields above and is handled only here. A request can make a type the
    // basic one but not unset it, since the club would then have none; that takes choosing another
    // type.
    if (Number(call.body.basic) === 1) keepOneBasic(type.club_id, type)
  },
  // Also removes the links to members and the working hours that name this type, so that none
  // refer to a missing row. `keepOneBasic` must come after `remove`, or it could keep the deleted
  // type as the basic one.
  delete(type, remove) {
    remove()
    for (const link of userMemberships.where(({ membership_id }) => membership_id === type.id)) userMemberships.remove(link.id)
    for (const rule of workingHours.where(({ membership_id }) => membership_id === type.id)) workingHours.remove(rule.id)
    keepOneBasic(type.club_id)
  },
})

/** Makes exactly one type of a club the basic one: the chosen type, or else the current basic one, or else the first. */
function keepOneBasic(clubId: number, chosen?: MembershipTypeRow) {
  const types = membershipTypes.where(type => type.club_id === clubId)
  // The types are compared as objects below, so `chosen` must be the row from the table and not a
  // copy. With types A and B, where B is basic, choosing A sets A to 1 and B to 0. A club without
  // types is left as it is.
  const basic = chosen ?? types.find(type => type.basic) ?? types[0]
  for (const type of types) type.basic = type === basic ? 1 : 0
}

/**
 * A missing key returns undefined, which leaves the stored links alone, while null clears them
 * all. Otherwise the result always has exactly these three links, with null for empty ones, and
 * other names are dropped.
 */
const socialLinks: Field<ClubRow['social']> = (body, key) => {
  if (!(key in body)) return
  const links = body[key] as Body | null
  const link = (name: string) => String(links?.[name] || '') || null
  return links && { facebook: link('facebook'), instagram: link('instagram'), twitter: link('twitter') }
}

/** Pictures by page. Pages that aren't sent keep theirs. */
const heroImages: Field<Record<string, string>> = (body, key, stored = plainClub().hero_images) => {
  if (!(key in body)) return
  // Takes only pages that the stored object already has, and skips empty and unchanged links. A
  // picture can thus be replaced here but not removed.
  const changed = Object.entries((body[key] ?? {}) as Body).filter(([page, link]) => page in stored && link && link !== stored[page])
  return { ...stored, ...Object.fromEntries(changed.map(([page, link]) => [page, pathOf(String(link))])) }
}

/**
 * A `data:` link holds the picture itself, which is stored and replaced by its new link. Any other
 * link loses its scheme and host, so that only the path, such as `/img/a.png`, is kept and works
 * on every host.
 */
const pathOf = (link: string) => (link.startsWith('data:') ? storePicture(link)! : link.replace(/^https?:\/\/[^/]+/, ''))

const membershipsOf = (club: ClubRow, call: Call) =>
  showAll(membershipTypeResource, membershipTypes.where(type => type.club_id === club.id), call)

/** Whether a request only changes the weather. Requests with a whole club have `weather` as a number. */
const isWeather = ({ weather }: Body) => weather === 'open' || weather === 'off'

const clubResource = resource<ClubRow>({
  paths: ['club'],
  table: clubs,
  visitors: call => call.method === 'GET',
  show: ({ owner_id, ...club }) => ({ ...club, domain: `${club.subdomain}.localhost`, owner: person(owner_id) }),
  include: {
    memberships: membershipsOf,
    surfaces: () => surfaces.rows,
  },
  everyClub: true,
  unpaged: true,
  filter: { is_active: onlyIf(club => club.is_active), name: contains(club => club.name) },
  sort: { distance: byDistance(club => club) },
  order: 'name',

  may: {
    create: (_club, call) => call.isOperator,
    // `update` below makes the same distinction with `isWeather`, so staff who aren't
    // administrators only ever reach `changeWeather`, which ignores all other fields in the
    // request.
    update: (club, call) => (isWeather(call.body) ? call.isStaff(club.id) : call.isAdministrator(club.id)),
    delete: (_club, call) => call.isOperator,
  },
  fields: {
    name: text,
    subdomain: text,
    logo: picture('new_logo'),
    email: text,
    phone: text,
    address: text,
    city: text,
    county: text,
    region: text,
    postal_code: text,
    latitude: number,
    longitude: number,
    description: text,
    type: oneOf('classic', 'tournament'),
    is_active: flag,
    validate_user: bit,
    hide_personal_data: flag,
    hide_ranks: flag,
    show_competitions: flag,
    payment_accontation: bit,
    payment_online: bit,
    is_w2p: flag,
    social: socialLinks,
    hero_images: heroImages,
  },
  required: ['name', 'subdomain'],
  defaults: call => ({ ...plainClub(), name: '', subdomain: '', owner_id: idOf(call.body.owner) }),
  // Later entries replace earlier ones with the same key, so a malformed subdomain is reported as
  // such even if it is also taken. In the pattern, "a" and "a-1" pass, but "a-" fails because the
  // last character can't be a hyphen. Coordinates are tested in the request: null is an error, a
  // missing key isn't.
  check: (club, { body }) => ({
    ...(clubs.first(other => other.id !== club.id && other.subdomain === club.subdomain) && { subdomain: [{ hr: 'Ova je adresa zauzeta.', en: 'This address is in use.' }] }),
    ...(!/^[a-z0-9]([a-z0-9-]*[a-z0-9])?$/i.test(club.subdomain) && { subdomain: [{ hr: 'Poddomena smije imati samo slova bez kvačica, brojke i crtice.', en: 'A subdomain may only have plain letters, digits and hyphens.' }] }),
    ...(club.email && !/^\S+@\S+$/.test(club.email) && { email: [{ hr: 'Adresa e-pošte nije ispravna.', en: 'This is no e-mail address.' }] }),
    ...Object.fromEntries(['latitude', 'longitude'].filter(key => body[key] === null).map(key => [key, [{ hr: 'Upišite broj.', en: 'Enter a number.' }]])),
    // Without an owner, a new club would have no administrator.
    ...(!club.id && !users.get(club.owner_id) && { owner: [{ hr: 'Odaberite vlasnika kluba.', en: 'Choose the owner of the club.' }] }),
  }),
  create(save) {
    const club = save()
    membershipTypes.add({ ...plainMembership(), club_id: club.id, name: 'Osnovna', basic: 1 })
    const owner = users.need(club.owner_id!)
    // Must come before the next line, which sets `admin` on the status entry and would throw if
    // the owner had none for this club. The `!` on `owner_id` above relies on `check`, which
    // refuses a new club without an existing owner.
    setClubStatus(owner, club.id, 'member')
    owner.club_status[club.id]!.admin = true
    return club
  },
  update(club, save, call) {
    if (isWeather(call.body)) changeWeather(club, call)
    else save()
  },
})

/** Stops ("open") or resumes ("off") outdoor play. Notifies all players with a booking on an outdoor court, from today on. */
function changeWeather(club: ClubRow, { body, me }: Call) {
  const stopped = body.weather === 'open'
  club.weather = stopped ? 1 : 0
  // `canceled` has one key per stopped day. Resuming removes only today's, so earlier days stay
  // marked.
  if (stopped) club.canceled[day()] = true
  else delete club.canceled[day()]
  const booked = bookings.where(booking =>
    booking.club_id === club.id && !booking.deleted_at && dayOf(booking.from) >= day() && courts.get(booking.court_id)?.type === 'open')
  notify('WeatherUpdate', booked.flatMap(participantsOf), { message: String(body.weather_message ?? ''), link: '/reservation', from: me.id, club: club.id })
}

type Role = 'member' | 'applicant' | 'blocked' | 'cashier' | 'delete'

/** Users can join and leave a club themselves. Cashiers can confirm and block members. Administrators can change all roles. */
function maySetRole(call: Call, user: UserRow, role: Role, clubId: number) {
  if (call.isAdministrator(clubId)) return true
  if (call.isStaff(clubId) && (role === 'member' || role === 'blocked')) return true
  return call.isMe(user.id) && (role === 'member' || role === 'applicant' || role === 'delete')
}

function setRole(call: Call, user: UserRow, role: Role, clubId: number) {
  // Callers without staff rights can only act for themselves, as the route has already checked
  // with `maySetRole`. Staff who change their own role don't count as self here, so they skip
  // `joinClub`.
  const isSelf = !call.isStaff(clubId)
  const status = user.club_status[clubId]
  // Blocked users can't change their own status. Otherwise they could leave, which deletes the
  // entry that holds the block, and then join again. The request ends without an error.
  if (isSelf && status?.type === 'blocked') return
  if (role === 'delete' || role === 'blocked') requireOtherAdministrator(user, clubId)
  if (role === 'delete') leaveSchool(user.id, clubId)
  // The first matching case decides. `cashier` is a switch: a second request takes the role away
  // again, and `noClubStatus` fills in the fields for users without a status. Members who join by
  // themselves go through `joinClub`, while staff set the status directly. A message is kept only
  // for a block, with an empty one stored as null.
  if (role === 'delete') delete user.club_status[clubId]
  else if (role === 'cashier') user.club_status[clubId] = { ...noClubStatus, ...status, cashier: !status?.cashier }
  else if (role === 'member' && isSelf) joinClub(user, clubId)
  else setClubStatus(user, clubId, role, call.me.id, role === 'blocked' ? String(call.body.message ?? '') || null : null)
}

routes({
  'PUT v2/club/member': call => {
    const clubId = idOf(call.body.club_id) ?? call.clubId
    clubs.need(clubId)
    // The order counts if a user is in several lists: one sent as both `member` and `cashier`
    // first becomes a member and then has the cashier role switched. `delete` comes last.
    const roles: Role[] = ['member', 'applicant', 'blocked', 'cashier', 'delete']
    const changes = roles.flatMap(role => idsOf(call.body[role]).map(id => ({ role, user: users.need(id) })))
    // All users are looked up and all changes checked before the first is applied, so a single
    // forbidden change stops the whole request.
    if (changes.some(({ user, role }) => !maySetRole(call, user, role, clubId))) fail(403, 'nematePravoNaOvuRadnju')
    for (const { user, role } of changes) setRole(call, user, role, clubId)
  },
})

publicRoutes({
  /** The club of the current host. `domain` is always that host, even if the club was only chosen by default. */
  'GET v2/club/this': call => {
    if (!call.hasClub) return {}
    const club = show(clubResource, clubs.need(call.clubId), call.withIncludes('memberships', 'surfaces'))
    return call.pageHost ? { ...club, domain: call.pageHost } : club
  },
  'GET surfaces': () => surfaces.rows,
})

resource<SurfaceRow>({ paths: ['surface'], table: surfaces, visitors: () => true, everyClub: true, unpaged: true, order: 'id' })

resource<SportRow>({ paths: ['sport'], table: sports, everyClub: true, plainArray: true, order: 'id' })

resource<MediaRow>({
  paths: ['media'],
  table: media,
  everyClub: true,
  may: { create: signedInUsers },
  // There are no `fields`, so a client can't choose the link: it comes only from storing the sent
  // picture.
  defaults: call => ({ link: storePicture(call.body.media) }),
  required: ['link'],
})
