/*
 * Answers requests about accounts and about the memberships that link them to clubs.
 * `userResource` decides who may read or change a user, checks the input and shapes the answer by
 * what the caller may see. Creating an account also adds its singles team and, when the call is
 * for a club other than the portal, a tie to that club. Deleting one marks the row and clears up
 * around it. `selectMembers` and `signedInUser` go through the same resource, so a changed filter
 * or field shows there too.
 */
import { releaseBookings } from '../booking'
import { day, moment } from '../clock'
import {
  anyOf, between, containsName, dateOrNull, fail, failOnErrors, idOf, ids, oneOf, onlyIf, picture, resource, select,
  show, showAll, text, textOrNull,
  type Body, type Call, type Field, type FieldErrors,
} from '../engine'
import { joinClub, requireOtherAdministrator, setClubStatus } from '../members'
import { administers, ageOf, ageRangeOf, frequentPartners, membershipOf, offerIn, person, phoneFor } from '../people'
import { isOperator, portalClubId } from '../rights'
import { leaveSchool } from '../school'
import { addSinglesTeam, displayName, noClubStatus, plainUser, teams, trainerOffers, userMemberships, users, wallets, type UserMembershipRow, type UserRow } from '../tables/accounts'
import { clubs, membershipTypes } from '../tables/clubs'
import { membershipTypeResource } from './clubs'
import { teamResource } from './teams'

const messages = {
  firstName: { hr: 'Upišite ime.', en: 'Enter the first name.' },
  lastName: { hr: 'Upišite prezime.', en: 'Enter the surname.' },
  email: { hr: 'E-mail adresa nije ispravna.', en: 'The e-mail address is not valid.' },
  emailTaken: { hr: 'Već postoji račun s ovom e-mail adresom.', en: 'An account with this e-mail address exists already.' },
  birthDate: { hr: 'Datum rođenja ne može biti u budućnosti.', en: 'The date of birth can’t be in the future.' },
  shortPassword: { hr: 'Lozinka mora imati barem 8 znakova.', en: 'The password needs at least 8 characters.' },
  passwordsDiffer: { hr: 'Lozinke se ne podudaraju.', en: 'The passwords do not match.' },
  ownerOnly: { hr: 'E-mail i lozinku ovog računa mijenja samo njegov vlasnik.', en: 'Only the owner changes the e-mail address and password of this account.' },
  consent: { hr: 'Prihvati uvjete korištenja.', en: 'Accept the terms of use.' },
}

/**
 * Maps the singles rating to a scale of 0 to 100, where 12 rating points make one step: 900 or
 * less gives 0, 1500 gives 50, and 2100 or more gives 100. A user without a team counts as 900.
 */
const powerOf = (user: UserRow) => Math.max(0, Math.min(100, Math.round(((teams.get(user.id)?.rating ?? 900) - 900) / 12)))

/** The clubs in a user's record, by id, with the user's status and roles. */
export const clubMember = (user: UserRow) =>
  Object.fromEntries(Object.entries(user.club_status).flatMap(([id, status]) => {
    const club = clubs.get(Number(id))
    // A club that is no longer in the table is left out. The status is spread last, so its
    // properties win over the club's if the names are equal.
    return club ? [[id, { id: club.id, name: club.name, logo: club.logo, link: `${club.subdomain}.localhost`, ...status }]] : []
  }))

/** The user's wallets that the caller may see: their own, or as staff those in the caller's club. The current club's is first. */
export const walletsFor = (call: Call, user: UserRow) =>
  wallets
    .where(wallet => wallet.owner_id === user.id && (call.isMe(user.id) || call.isStaff(wallet.club_id)))
    .sort((a, b) => Number(b.club_id === call.clubId) - Number(a.club_id === call.clubId))
    .map(({ id, club_id, amount }) => ({ id, club_id, amount }))

/**
 * Whether the caller is staff in a club in which the user had a status or a wallet. Staff still need the record of a
 * deleted account, to settle its payments.
 */
const isFormerClient = (user: UserRow, call: Call) =>
  Object.keys(user.club_status).some(clubId => call.isStaff(Number(clubId))) || walletsFor(call, user).length > 0

/**
 * `person` can return null for an id, and such children are dropped instead of leaving gaps in the
 * list.
 */
const childrenOf = (user: UserRow) => user.children.map(person).filter(child => child !== null)

/** Ids of the clubs in which the user is an administrator, cashier or trainer. */
const workplaces = (user: UserRow) => [
  ...Object.keys(user.club_status).map(Number).filter(id => user.club_status[id]!.admin || user.club_status[id]!.cashier),
  ...trainerOffers.where(offer => offer.user_id === user.id).map(offer => offer.club_id),
]

/**
 * Whether the caller may change the user's e-mail and password. An administrator could then sign in as the user, so they
 * must be administrator in all clubs in which the user works.
 */
const maySetSignIn = (user: UserRow, call: Call) =>
  call.isMe(user.id) || call.isOperator || (!isOperator(user) && workplaces(user).every(clubId => call.isAdministrator(clubId)))

/** Checks a new password and its repetition. */
export function passwordErrors(password: unknown, repeated: unknown, field = 'password'): FieldErrors {
  // At most one error is returned, and length comes first. A missing password counts as an empty
  // one and is too short. `field` lets the caller report the error under the name its form uses.
  if (String(password ?? '').length < 8) return { [field]: [messages.shortPassword] }
  if (password !== repeated) return { [field]: [messages.passwordsDiffer] }
  return {}
}

/**
 * Both the rows and the bare array form of the answer depend on this one parameter, so they can't
 * disagree.
 */
const isFrequent = (call: Call) => call.params.frequent === 'true'

/**
 * The status in the filtered club, or in the call's club if there is no club filter. It is
 * undefined for a user without a status there.
 */
const statusIn = (user: UserRow, call: Call) => user.club_status[Number(call.filters.club) || call.clubId]

/** Filters users by role. "false" leaves out users with the role, unless the query also filters by `club_member_status`. */
const roleFilter = (has: (user: UserRow, call: Call) => boolean) => (value: string, call: Call) => {
  if (value === 'true' || value === '1') return (user: UserRow) => has(user, call)
  // Any value other than "true" and "1" ends up here, not just "false".
  return 'club_member_status' in call.filters ? () => true : (user: UserRow) => !has(user, call)
}

/**
 * An absent key gives undefined, which keeps it apart from a false value. Forms send the flag in
 * several types: true, 1, "1" and "true" all mean yes, and anything else, null included, means no.
 */
const hiddenFields: Field<UserRow['hidden_fields']> = (body, key) =>
  key in body ? { hide_my_phone: [true, 1, '1', 'true'].includes((body[key] as Body | null)?.hide_my_phone as string) } : undefined

export const userResource = resource<UserRow>({
  paths: ['user'],
  table: users,
  // Without an account one can register or ask for one record by id, but not get the list.
  visitors: call => call.method === 'POST' || 'id' in call.path,
  show(user, call) {
    // This must come before the full record, because callers who aren't signed in get just what
    // `person` gives.
    if (!call.user) return person(user.id)!
    // The singles team has the same id as its user, so an account without one makes this lookup
    // fail. `create` adds the team for that reason.
    const team = teams.need(user.id)
    // The answer to a save carries wallets and children even if the request doesn't ask to include
    // them.
    const saved = call.method === 'PUT' || call.method === 'POST'
    return {
      id: user.id,
      display_name: displayName(user),
      name: displayName(user),
      first_name: user.first_name,
      last_name: user.last_name,
      email: call.isMe(user.id) || administers(call, user) ? user.email : null,
      gender: user.gender,
      birth_date: user.birth_date,
      birthyear: user.birthyear,
      address: user.address,
      city: user.city,
      phone: phoneFor(call, user),
      hidden_fields: user.hidden_fields,
      image: user.image,
      link: `/player/${user.id}`,
      range: ageRangeOf(user),
      lang: user.lang,
      rating: team.rating,
      power: powerOf(user),
      admin: Object.keys(user.club_status).map(Number).filter(id => user.club_status[id]!.admin),
      is_admin: user.club_status[call.clubId]?.admin ?? false,
      is_trainer: offerIn(call.clubId, user.id)?.id ?? false,
      primary_club_id: user.primary_club_id,
      club_member: clubMember(user),
      membership: membershipOf(user, call.clubId) ?? {},
      team: show(teamResource, team, call.forInclude('team')),
      teams: showAll(teamResource, teams.where(row => !row.deleted_at && row.players.includes(user.id)), call.forInclude('teams')),
      ...(saved && { wallets: walletsFor(call, user), children: childrenOf(user) }),
    }
  },
  include: {
    wallets: (user, call) => walletsFor(call, user),
    children: childrenOf,
    // Null rather than undefined, because JSON leaves out undefined properties and the client
    // would not see the key.
    trainer: (user, call) => offerIn(call.clubId, user.id) ?? null,
    memberships: (user, call) => userMemberships
      .where(link => link.user_id === user.id)
      .map(link => show(membershipTypeResource, membershipTypes.need(link.membership_id), call)),
  },

  everyClub: true,
  // Applicants are hidden only when the list is about a club and the caller is no administrator
  // there. For example, with `club=1` a plain member doesn't see a user whose status in club 1 is
  // `applicant`, but that club's administrator does. The frequent partners skip all of this and
  // come straight from the caller's own record.
  rows(call) {
    if (isFrequent(call)) return frequentPartners(call.me)
    const ofClub = call.filters.club || 'club_member_status' in call.filters
    const hidesApplicants = ofClub && !call.isAdministrator(Number(call.filters.club) || call.clubId)
    return users.where(user => !user.deleted_at && !(hidesApplicants && statusIn(user, call)?.type === 'applicant'))
  },
  plainArray: isFrequent,
  // A deleted account looks as if it didn't exist, except to callers that `isFormerClient` lets
  // through.
  readers: (user, call) => (user.deleted_at && !isFormerClient(user, call) ? fail(404, 'nemaPodataka') : true),
  filter: {
    club: anyOf(user => Object.keys(user.club_status)),
    display_name: containsName(displayName),
    club_member_status: (value, call) => user => statusIn(user, call)?.type === value,
    // The type is looked up once for the whole list. Its own club decides where the user's
    // membership is read, whatever club the call is for, and an unknown id matches no users.
    membership: value => {
      const type = membershipTypes.get(Number(value))
      return user => type !== undefined && membershipOf(user, type.club_id)?.id === type.id
    },
    is_admin: roleFilter((user, call) => statusIn(user, call)?.admin === true),
    is_trainer: roleFilter((user, call) => offerIn(Number(call.filters.club) || call.clubId, user.id) !== undefined),
    is_cashier: onlyIf((user, call) => statusIn(user, call)?.cashier === true),
    age: between(ageOf),
    power: between(powerOf),
  },
  sort: { display_name: displayName, name: displayName, rating: user => teams.need(user.id).rating },
  order: 'display_name',

  may: {
    create: () => true,
    // The last case lets a club's administrator switch the role of a user whom they don't
    // otherwise administer. It needs `update_admin` in the body, and `update` then returns before
    // it saves any field.
    update: (user, call) => call.isMe(user.id) || administers(call, user) || (Boolean(call.body.update_admin) && call.isAdministrator()),
    delete: (user, call) => call.isMe(user.id) || call.isOperator,
  },
  fields: {
    first_name: text,
    last_name: text,
    email: text,
    gender: oneOf('M', 'F'),
    birth_date: dateOrNull,
    address: text,
    city: text,
    phone: textOrNull,
    hidden_fields: hiddenFields,
    image: picture(),
    children: ids,
  },
  // `plainUser()` comes first so that the values after it win. Only someone who registers without
  // being signed in gets the language of the call; an account made by a signed-in user keeps the
  // language from `plainUser()`.
  defaults: call => ({ ...plainUser(), first_name: '', last_name: '', email: '', gender: 'M', password: String(call.body.password ?? ''), ...(!call.user && { lang: call.language }) }),
  check(user, call) {
    const errors: FieldErrors = {}
    // Assigns instead of appending, so a field has one message at most.
    const addError = (field: string, message: keyof typeof messages) => (errors[field] = [messages[message]])
    if (!user.first_name.trim()) addError('first_name', 'firstName')
    if (!user.last_name.trim()) addError('last_name', 'lastName')
    // The pattern wants one @ without spaces around it and a dot in the part after it. The check
    // for duplicates ignores case, the user's own row and deleted accounts, so the address of a
    // deleted account can be used again.
    if (!/^[^\s@]+@[^\s@]+\.[^\s@]+$/.test(user.email)) addError('email', 'email')
    else if (users.first(other => other.id !== user.id && !other.deleted_at && other.email.toLowerCase() === user.email.toLowerCase())) addError('email', 'emailTaken')
    if (user.birth_date && user.birth_date > day()) addError('birth_date', 'birthDate')
    // A row without an id is new. The password and the consent are asked for only then, because an
    // ordinary update sends neither.
    if (user.id) return errors
    const { password, passwordConfirm, consent } = call.body
    return {
      ...errors,
      ...passwordErrors(password, passwordConfirm),
      ...(!consent && { consent: [messages.consent] }),
    }
  },
  // The row is saved first, because the team and the club status need its id. An account made by
  // the club's administrator is a member at once, while anyone else goes through `joinClub`.
  // Without a club, or in the portal, the user gets no status.
  create(save, call) {
    const user = save()
    addSinglesTeam(user)
    if (!call.hasClub || call.clubId === portalClubId) return user
    if (call.isAdministrator()) setClubStatus(user, call.clubId, 'member', call.me.id)
    else joinClub(user, call.clubId)
    return user
  },
  update(user, save, call) {
    const { update_admin, newMember, new_password, new_password_confirmation } = call.body
    // The role switch and joining a club are actions of their own: each returns here, so other
    // fields in the same body are not saved.
    if (update_admin) return switchAdministrator(user, call)
    if (newMember) return joinClub(user, idOf(newMember) ?? fail(422, 'No such club'))
    // Users can't choose their own children, because parents can read their children's school reports.
    const children = administers(call, user) ? {} : { children: user.children }
    // One of the two fields is enough. A repetition without a password thus counts as a change and
    // fails the length check, instead of being ignored.
    const hasPassword = Boolean(new_password || new_password_confirmation)
    // `user` still holds the stored values here. A form that sends the same address back is no
    // change, so an administrator who may not set the sign-in can still save the other fields.
    const hasEmail = 'email' in call.body && call.body.email !== user.email
    if ((hasPassword || hasEmail) && !maySetSignIn(user, call)) {
      fail(403, messages.ownerOnly, { [hasEmail ? 'email' : 'new_password']: [messages.ownerOnly] })
    }
    if (!hasPassword) return save(children)
    // Must come before the save, so that a refused password leaves the other fields unchanged too.
    failOnErrors(passwordErrors(new_password, new_password_confirmation, 'new_password'))
    save({ ...children, password: String(new_password) })
  },
  // Every club is checked before anything changes, so a refusal for the second club doesn't leave
  // the user already out of the first one's school. The row stays, with `deleted_at` set, and the
  // remove function goes unused, because staff still need the record.
  delete(user, _remove, call) {
    const clubIds = Object.keys(user.club_status).map(Number)
    for (const id of clubIds) requireOtherAdministrator(user, id)
    for (const id of clubIds) leaveSchool(user.id, id)
    user.deleted_at = moment()
    releaseBookings(user.id, call)
  },
})

/**
 * Toggles the role in the call's club. The body holds no target value, so sending the same request
 * twice restores the first state. The default status is copied, as changing the shared object
 * would make every later user without a status an administrator.
 */
function switchAdministrator(user: UserRow, call: Call) {
  if (!call.isAdministrator()) fail(403, 'nematePravoNaOvuRadnju')
  const status = (user.club_status[call.clubId] ??= { ...noClubStatus })
  requireOtherAdministrator(user, call.clubId)
  status.admin = !status.admin
}

/** The users who match a MemberFilter, in a club that the caller administers. An empty filter matches no users. */
export function selectMembers(filter: Body | null | undefined, call: Call) {
  // Values become strings, as they would be in a query: `{ club: 1, is_admin: null }` gives "1"
  // and an empty string.
  const filters = Object.fromEntries(Object.entries(filter ?? {}).map(([key, value]) => [key, String(value ?? '')]))
  const club = filters.club || String(call.clubId)
  // The club filter can hold several ids, such as "1,2", and the caller must be administrator in
  // each of them.
  if (!club.split(',').every(id => call.isAdministrator(Number(id)))) fail(403, 'nematePravoNaOvuRadnju')
  // This looks at the filters as sent, before the default club is added. Otherwise an empty filter
  // would select the whole club, while a filter with just a club does so on purpose.
  return Object.values(filters).some(Boolean) ? select(userResource, call.withFilters({ ...filters, club })) : []
}

export const signedInUser = (call: Call) => show(userResource, call.me, call.withIncludes('wallets', 'children', 'trainer'))

/**
 * A link doesn't store its club, so the rights and the club filter both derive it from the
 * membership type.
 */
const clubOfLink = (link: UserMembershipRow) => membershipTypes.need(link.membership_id).club_id
const isAdministratorOf = (link: UserMembershipRow, call: Call) => call.isAdministrator(clubOfLink(link))

resource<UserMembershipRow>({
  paths: ['user/:user_id/membership'],
  table: userMemberships,
  show: link => ({ id: link.id, membership_id: link.membership_id, membership: membershipTypes.get(link.membership_id) ?? null }),
  everyClub: true,
  plainArray: true,
  order: 'id',
  filter: { club: anyOf(clubOfLink) },
  may: { create: isAdministratorOf, delete: isAdministratorOf },
  defaults: call => ({ user_id: 0, membership_id: membershipTypes.need(idOf(call.body.membership) ?? 0).id }),
  // A user holds one membership per club. A second type from the same club is refused with 409,
  // even if it differs from the first, while a type from another club is saved.
  create(save, call) {
    const clubId = membershipTypes.need(idOf(call.body.membership)!).club_id
    const existing = userMemberships.first(link => link.user_id === call.id('user_id') && clubOfLink(link) === clubId)
    return existing ? fail(409, { hr: 'Ovaj član već ima članstvo u klubu.', en: 'This member has a membership in the club already.' }) : save()
  },
})
