/*
 * Fills the account tables with people, pairs, memberships, wallets and trainer offers, for a club
 * world that looks the same on each run apart from dates relative to now. `addPerson` derives a
 * user from the id and also adds the singles team, whose rating the pairs then average, so people
 * must come first. Membership types must exist before the memberships are assigned. The exported
 * ids are the link to other seeds: the calendar books these members and pays from the wallets
 * opened here.
 */
import { day, moment, now, onDay } from '../clock'
import { portalClubId } from '../rights'
import { account, addSinglesTeam, firstPair, noClubStatus, plainUser, teams, trainerOffers, userMemberships, users, wallets, type ClubStatus, type TrainerOfferRow, type UserRow } from '../tables/accounts'
import { membershipTypes } from '../tables/clubs'
import { membership } from './clubs'
import { nameOf } from './names'

/** Ids of users for special cases. All are members of club 1, except the last two. */
export const personId = {
  hiddenPhone: 12, inManyClubs: 13, withoutBirthDate: 14, parent: 15, child: 16, basicOnly: 17, withoutPair: 18, withoutName: 19,
  withoutPhone: 20, trainerByAgreement: 21, trainerOnLeave: 22, walletElsewhere: 23, secondApplicant: 152, silentlyBlocked: 153,
} as const

/** Ids of 60 further members of club 1. */
export const memberIds = Array.from({ length: 60 }, (_, i) => 12 + i)
/** Ids of the 20 members of a club from 2 to 5. */
export const memberIdsOf = (clubId: number) => Array.from({ length: 20 }, (_, i) => 72 + (clubId - 2) * 20 + i)

/**
 * These follow the order of `partners` in `seedPairs`: the first two pairs both contain the
 * account `member`, the third is 26 and 27.
 */
export const pair = { member: firstPair, memberSecond: firstPair + 1, withoutResults: firstPair + 2 } as const
/**
 * 25 pairs use up 50 entries of `partners`, which has 59, so the last nine members in that list
 * get no pair.
 */
export const pairIds = Array.from({ length: 25 }, (_, i) => firstPair + i)

const status = (type: ClubStatus['type'], more: Partial<ClubStatus> = {}): ClubStatus => ({ ...noClubStatus, type, ...more })

/**
 * Picked by `id % 6`, so half of the ids fall on Zagreb.
 */
const cities = ['Zagreb', 'Zagreb', 'Samobor', 'Velika Gorica', 'Zaprešić', 'Zagreb']
/**
 * Club 1 has no entry, so its members get a city from the list above, as do users without a club.
 */
const cityOfClub: Record<number, string> = { 2: 'Split', 3: 'Osijek', 4: 'Rijeka', 5: 'Varaždin' }

/** Between 900 and 2100, always the same for the same user. */
const ratingOf = (id: number) => 900 + ((id * 7919) % 1201)

/** Adds a user. Name, age, picture and rating depend only on the id. */
export function addPerson(id: number, clubStatus: UserRow['club_status'], fields: Partial<UserRow> = {}) {
  const { gender, first_name, last_name } = nameOf(id)
  // Ids divisible by 9 are children of 9 to 16, the others adults of 18 to 74. Id 18 gives 9 + 2 =
  // 11, id 20 gives 18 + 260 % 57 = 50.
  const age = id % 9 === 0 ? 9 + (id % 8) : 18 + ((id * 13) % 57)
  const birthyear = now().getFullYear() - age
  const twoDigits = (number: number) => String(number).padStart(2, '0')
  // `fields` comes last and wins over the derived values. Integer keys of an object are listed in
  // ascending order, so the first club is the one with the lowest id. Without a club that key is
  // NaN, which leads to a city from the list and a null primary club. Birth days stop at 28, so
  // they exist in every month.
  const user = users.add({
    ...plainUser(),
    id,
    first_name,
    last_name,
    gender,
    email: `player${id}@example.com`,
    birthyear,
    birth_date: `${birthyear}-${twoDigits(1 + (id % 12))}-${twoDigits(1 + ((id * 5) % 28))}`,
    city: cityOfClub[Number(Object.keys(clubStatus)[0])] ?? cities[id % cities.length]!,
    phone: `+385 9${id % 9} 555 ${String(1000 + id)}`,
    image: id % 6 === 5 ? null : `/images/face/${gender}/${age}/${id}.svg`,
    club_status: clubStatus,
    primary_club_id: Number(Object.keys(clubStatus)[0]) || null,
    created_at: moment(onDay(-30 - ((id * 37) % 900), 9, id % 60)),
    ...fields,
  })
  // The singles team is found under the user's own id: `seedPairs` calls `teams.need` with player
  // ids to read this rating.
  addSinglesTeam(user, ratingOf(id))
}

function seedPeople() {
  // Month and day are those of the date `daysAgo` days back, so 0 puts the birthday on the day of
  // seeding. `slice(4)` cuts the year off the date, and the year of birth takes its place.
  const born = (years: number, daysAgo: number) => ({
    birthyear: now().getFullYear() - years,
    birth_date: `${now().getFullYear() - years}${day(-daysAgo).slice(4)}`,
  })
  // `fields` is spread after `born`, so a caller can replace the birthday, as the cashier's entry
  // does. Only the first two words of the name are used.
  const addNamed = (id: number, name: string, gender: 'M' | 'F', age: number, clubStatus: UserRow['club_status'], fields: Partial<UserRow> = {}) => {
    const [first_name = '', last_name = ''] = name.split(' ')
    addPerson(id, clubStatus, { first_name, last_name, gender, image: `/images/face/${gender}/${age}/${id}.svg`, ...born(age, id * 17), ...fields })
  }

  addNamed(account.operator, 'Damir Vugrinec', 'M', 48, { 1: status('member', { cashier: true }), [portalClubId]: status('member', { admin: true }) }, { email: 'operator@example.com' })
  addNamed(account.support, 'Renata Bračun', 'F', 37, { [portalClubId]: status('member') }, { email: 'support@example.com' })
  addNamed(account.admin, 'Lidija Kranjčec', 'F', 44, { 1: status('member', { admin: true }), 3: status('member', { admin: true }) }, { email: 'admin@example.com', lang: 'en' })
  addNamed(account.cashier, 'Mladen Fuček', 'M', 58, { 1: status('member', { cashier: true }) }, { email: 'cashier@example.com', ...born(58, 0) })
  addNamed(account.trainer, 'Saša Delimar', 'M', 33, { 1: status('member') }, { email: 'trainer@example.com' })
  addNamed(account.member, 'Marko Lisičar', 'M', 36, { 1: status('member'), 3: status('member'), [portalClubId]: status('member') }, {
    email: 'member@example.com',
    address: 'Vinogradska 27',
    phone: '+385 91 555 0106',
  })
  addNamed(account.organiser, 'Ines Habulin', 'F', 41, { 1: status('member') }, { email: 'organiser@example.com' })
  addNamed(account.applicant, 'Dino Šoštar', 'M', 29, { 1: status('applicant') }, { email: 'applicant@example.com' })
  addNamed(account.blocked, 'Robert Cerovski', 'M', 52, {
    1: status('blocked', { message: 'Članarina nije plaćena od prošle jeseni. Javite se u ured kluba.' }),
  }, { email: 'blocked@example.com' })
  addNamed(account.other, 'Clara Engelbrecht', 'F', 31, { 2: status('member') }, { email: 'other@example.com', lang: 'de' })
  addNamed(account.newcomer, 'Nives Tomurad', 'F', 24, {}, { email: 'newcomer@example.com', city: 'Karlovac' })

  // Overrides by id for the loop below. Ids without an entry pass undefined, which `addPerson`
  // turns into its empty default. The child needs its own birth date, since id 16 would come out
  // as an adult of 55. Special ids missing here get their role elsewhere, such as in the pairs,
  // wallets or offers.
  const special: Record<number, Partial<UserRow>> = {
    [personId.hiddenPhone]: { hidden_fields: { hide_my_phone: true } },
    [personId.inManyClubs]: { club_status: { 1: status('member'), 2: status('member'), 3: status('member'), 4: status('member') } },
    [personId.withoutBirthDate]: { birth_date: null },
    [personId.parent]: { children: [personId.child], ...born(42, 90) },
    [personId.child]: { ...born(11, 25), last_name: nameOf(personId.parent).last_name, phone: null },
    [personId.withoutName]: { first_name: '', last_name: '', image: null },
    [personId.withoutPhone]: { phone: null },
  }
  // Ids 15, 30, 45 and 60 also join club 4. Their primary club stays 1, the lower key.
  for (const id of memberIds) addPerson(id, { 1: status('member'), ...(id % 15 === 0 && { 4: status('member') }) }, special[id])
  for (const clubId of [2, 3, 4, 5]) for (const id of memberIdsOf(clubId)) addPerson(id, { [clubId]: status('member') })
  addPerson(personId.secondApplicant, { 1: status('applicant') })
  addPerson(personId.silentlyBlocked, { 1: status('blocked') })
}

function seedPairs() {
  const alone: number[] = [personId.withoutPair, personId.withoutName, personId.child]
  // A flat list, read two at a time. The fixed pairs come first, and their players are filtered
  // out of the rest so that no one but the account `member` is in two pairs.
  const partners = [
    account.member, 30,
    account.member, 45,
    26, 27,
    personId.inManyClubs, 60,
    ...memberIds.filter(id => !alone.includes(id) && ![30, 45, 26, 27, personId.inManyClubs, 60].includes(id)),
  ]
  for (const [i, id] of pairIds.entries()) {
    const players = partners.slice(2 * i, 2 * i + 2)
    // The mean of the two singles ratings, so both players must have been added before.
    const rating = Math.round(players.reduce((sum, player) => sum + teams.need(player).rating, 0) / 2)
    teams.add({
      id,
      players,
      display_name: id === pair.memberSecond ? 'Subotnji par' : '',
      image: id === pair.member ? '/images/pair/M/36/6/F/38/30.svg' : null,
      primary_contact_id: players[0]!,
      rating,
      club_ratings: { 1: rating },
      created_at: moment(onDay(-200 + i)),
      deleted_at: null,
    })
  }
}

function seedMemberships() {
  // One row per user. The slices below give the yearly type to ids 20 to 47 and the premium type
  // to 48 to 58. Ids 59 to 71, and 12 to 19 except `basicOnly`, get no row.
  const assign = (membership_id: number, ids: readonly number[]) => ids.forEach(user_id => userMemberships.add({ user_id, membership_id }))
  assign(membership.year, [account.member, account.organiser, ...memberIds.slice(8, 36)])
  assign(membership.premium, [account.admin, ...memberIds.slice(36, 47)])
  assign(membership.basic, [personId.basicOnly])
  // The types of club 3 have no fixed ids, so the row is looked up. This fails if the clubs
  // haven't been seeded.
  assign(membershipTypes.first(type => type.club_id === 3 && !type.basic)!.id, [account.member])
}

function seedWallets() {
  const open = (owner_id: number | null, amount: number, club_id = 1) => wallets.add({ owner_id, amount, club_id })
  open(account.member, 45)
  // Ids 24 to 30 get amounts around the edges: large, zero, and just either side of half a euro of
  // debt. The calendar pays from the wallets of 24 and 25, so moving these offsets breaks
  // `seedToday`.
  for (const [i, amount] of [1300, 12.5, 5, 0, -0.5, -0.51, -85].entries()) open(memberIds[12 + i]!, amount)
  // Ids 32 to 54 are in debt, by 3 to 59. For example, `i` = 6 gives -(3 + 66 % 60) = -9.
  for (let i = 0; i < 23; i++) open(memberIds[20 + i]!, -(3 + ((i * 11) % 60)))
  open(null, 20)
  // Id 23 lies just before the ids above, so this wallet in club 3 is the only one they have.
  open(personId.walletElsewhere, 30, 3)
  for (const [i, id] of memberIds.slice(43).entries()) open(id, 10 + ((i * 17) % 71))
}

function seedTrainers() {
  // Defaults describe an available trainer of club 1 with a visible phone and price 0. Each call
  // states only what differs.
  const offer = (user_id: number, fields: Partial<TrainerOfferRow>) =>
    trainerOffers.add({ user_id, club_id: 1, available: 1, price: 0, court_included: 0, description: '', show_phone: 1, ...fields })
  offer(account.trainer, { price: 30, court_included: 1, description: 'Individualni treninzi i male grupe, početnici i natjecatelji. Posebno volim raditi na servisu.' })
  offer(account.admin, { price: 25, show_phone: 0, description: 'Škola tenisa za djecu od 6 do 12 godina.' })
  offer(personId.trainerByAgreement, { description: 'Kondicijska priprema za tenisače.' })
  offer(personId.trainerOnLeave, { available: 0, price: 20 })
}

/**
 * Pairs need the ratings of the singles teams, so people are seeded first.
 */
export function seedAccounts() {
  seedPeople()
  seedPairs()
  seedMemberships()
  seedWallets()
  seedTrainers()
}
