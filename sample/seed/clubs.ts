/*
 * Adds the surfaces, sports, clubs and membership types that other seeds refer to by id. Each club
 * starts from `plainClub` and each type from `plainMembership`, so a row lists only what sets it
 * apart, and the clubs differ on purpose in settings, logo, owner and days. Clubs come before
 * their membership types. The types of club 1 have fixed ids for the account seed, while those of
 * other clubs have to be looked up.
 */
import { day } from '../clock'
import { portalClubId } from '../rights'
import { clubs, membershipTypes, plainClub, plainMembership, sports, surfaces } from '../tables/clubs'

/** Ids of the membership types of club 1. */
export const membership = { basic: 1, year: 2, premium: 3 } as const

/**
 * The path holds the letters and the colour as hex digits without the hash sign.
 */
const logo = (letters: string, colour: string) => `/images/logo/${letters}/${colour}.svg`

/**
 * In every club row `main_thread` equals the club's id, so a new club needs a conversation with
 * the same number.
 */
export function seedClubs() {
  const titles = [
    ['Zemlja', 'clay'], ['Umjetna zemlja', 'artifical-clay'], ['Trava', 'grass'], ['Umjetna trava', 'artificial-grass'],
    ['Tepih', 'carpet'], ['Tvrda podloga', 'concrete'], ['Tvrda podloga (US open)', 'concrete-us'],
  ] as const
  // Surfaces and sports are added without ids, so inserting one in the middle may shift those
  // after it.
  for (const [title, badge] of titles) surfaces.add({ title, badge })
  for (const name of ['Tenis', 'Padel', 'Squash', 'Badminton']) sports.add({ name })

  // The club with the most settings switched on, and the one most accounts belong to. The key in
  // `canceled` is computed, so the entry is always two days old, whenever the seed runs.
  clubs.add({
    ...plainClub(),
    id: 1,
    name: 'TK Jelenovac',
    logo: logo('TJ', '1b6e4b'),
    subdomain: 'jelenovac',
    email: 'info@jelenovac.example.com',
    phone: '+385 1 555 0110',
    address: 'Lipov put 12',
    city: 'Zagreb',
    county: 'Grad Zagreb',
    region: 'Središnja Hrvatska',
    postal_code: '10000',
    latitude: 45.8275,
    longitude: 15.9531,
    description: 'Šest terena među starim lipama, dva pod krovom. Škola tenisa za djecu i odrasle, lige kroz cijelu godinu i terasa s koje se vidi svaki meč.',
    validate_user: 1,
    hide_personal_data: true,
    hide_ranks: true,
    show_competitions: true,
    payment_accontation: 1,
    payment_online: 1,
    is_w2p: true,
    canceled: { [day(-2)]: true },
    social: { facebook: null, instagram: 'https://www.instagram.com/tk.jelenovac.example', twitter: null },
    main_thread: 1,
    owner_id: 3,
  })
  // Has no logo, owner or social links of its own, so the values of `plainClub` apply. Its
  // `canceled` entry is for today, in contrast to club 1.
  clubs.add({
    ...plainClub(),
    id: 2,
    name: 'TK Sunčana uvala',
    subdomain: 'uvala',
    email: 'tenis@uvala.example.com',
    phone: '+385 21 555 0120',
    address: 'Put uvale 3',
    city: 'Split',
    county: 'Splitsko-dalmatinska županija',
    region: 'Dalmacija',
    postal_code: '21000',
    latitude: 43.5147,
    longitude: 16.4435,
    description: 'Tri terena uz more.',
    weather: 1,
    canceled: { [day()]: true },
    main_thread: 2,
  })
  // The only club here of type `tournament`, and the only one with all three social links. It has
  // the same owner as club 1, so one user owns two clubs.
  clubs.add({
    ...plainClub(),
    id: 3,
    name: 'Drava Open',
    logo: logo('DO', 'b4472b'),
    subdomain: 'drava',
    email: 'turniri@drava.example.com',
    phone: '+385 31 555 0130',
    address: 'Šetalište uz Dravu 40',
    city: 'Osijek',
    county: 'Osječko-baranjska županija',
    region: 'Slavonija',
    postal_code: '31000',
    latitude: 45.5611,
    longitude: 18.6939,
    description: 'Turniri za rekreativce svakog vikenda, od ožujka do studenoga.',
    type: 'tournament',
    hide_personal_data: true,
    hide_ranks: true,
    show_competitions: true,
    payment_accontation: 1,
    social: {
      facebook: 'https://www.facebook.com/drava.open.example',
      instagram: 'https://www.instagram.com/drava.open.example',
      twitter: 'https://twitter.com/dravaopen_example',
    },
    main_thread: 3,
    owner_id: 3,
  })
  // Members of club 1 with an id divisible by 15 belong to this club too.
  clubs.add({
    ...plainClub(),
    id: 4,
    name: 'TK Kvarner',
    logo: logo('TK', '0f5c8c'),
    subdomain: 'kvarner',
    email: 'info@kvarner.example.com',
    phone: '+385 51 555 0140',
    address: 'Lovorova 8',
    city: 'Rijeka',
    county: 'Primorsko-goranska županija',
    region: 'Kvarner',
    postal_code: '51000',
    latitude: 45.3271,
    longitude: 14.4422,
    description: 'Tenis, padel i badminton iznad luke.',
    hide_personal_data: true,
    hide_ranks: true,
    show_competitions: true,
    main_thread: 4,
  })
  // The long name is a case for layouts with little room. Unlike clubs 1, 3 and 4, it doesn't set
  // `show_competitions`.
  clubs.add({
    ...plainClub(),
    id: 5,
    name: 'Športsko društvo Stari bastion Varaždin',
    logo: logo('SB', '6b3f8f'),
    subdomain: 'bastion',
    email: 'sd@bastion.example.com',
    phone: '+385 42 555 0150',
    address: 'Bedemska 21',
    city: 'Varaždin',
    county: 'Varaždinska županija',
    region: 'Sjeverna Hrvatska',
    postal_code: '42000',
    latitude: 46.3057,
    longitude: 16.3366,
    description: 'Tenis, squash i padel podno gradskih bedema.',
    hide_personal_data: true,
    hide_ranks: true,
    main_thread: 5,
  })
  // The inactive club. It sets few fields, and the loop at the end gives it no membership types.
  clubs.add({ ...plainClub(), id: 6, name: 'TK Stara ciglana', subdomain: 'ciglana', city: 'Sisak', latitude: 45.4661, longitude: 16.3783, is_active: false, main_thread: 6 })
  // The portal is a club row too, because accounts hold their portal roles as a status under this
  // id. It gets no membership types.
  clubs.add({
    ...plainClub(),
    id: portalClubId,
    name: 'Velmora',
    logo: '/images/logo/V/209cee.svg',
    subdomain: 'portal',
    email: 'support@example.com',
    phone: '+385 1 555 0100',
    city: 'Zagreb',
    latitude: 45.8131,
    longitude: 15.9775,
    hide_personal_data: true,
    hide_ranks: true,
    main_thread: portalClubId,
  })

  // The ids are set by hand because `seedMemberships` assigns users to these types through
  // `membership`.
  membershipTypes.add({ ...plainMembership(), id: membership.basic, club_id: 1, name: 'Osnovna', basic: 1 })
  // Allows booking 7 days ahead, against 30 for the premium type, and needs 24 hours' notice to
  // cancel, against 12.
  membershipTypes.add({
    ...plainMembership(),
    id: membership.year,
    club_id: 1,
    name: 'Godišnja',
    price: 60,
    description: '<p>Cijela sezona, vanjski i unutarnji tereni.</p>',
    max_reservation_span: 7,
    is_reservation_cancelable: true,
    reservation_cancelable: 24,
    has_discount: true,
    discount_type: 2,
    discount_amount: 10,
  })
  // The description repeats values of the fields below: a month ahead is the span of 30, and 2 €
  // off is the discount of type 1 with amount 2. Change them together.
  membershipTypes.add({
    ...plainMembership(),
    id: membership.premium,
    club_id: 1,
    name: 'Premium',
    price: 120,
    description: '<p><strong>Za one koji igraju često:</strong></p><ul><li>rezervacije mjesec dana unaprijed</li><li>2 € popusta na svaki termin</li><li>jeftinije večeri radnim danom</li></ul>',
    max_reservation_span: 30,
    is_reservation_cancelable: true,
    reservation_cancelable: 12,
    max_reservation_per_period: true,
    max_reservation_per_period_days: 4,
    has_discount: true,
    discount_type: 1,
    discount_amount: 2,
  })
  // One basic and one paid type per club, with ids left to the table. `seedMemberships` takes the
  // first type of club 3 that isn't basic, so a second paid type placed before this one would
  // change the member's membership.
  for (const club_id of [2, 3, 4, 5]) {
    membershipTypes.add({ ...plainMembership(), club_id, name: 'Osnovno', basic: 1 })
    membershipTypes.add({ ...plainMembership(), club_id, name: 'Godišnje', price: 50, is_reservation_cancelable: true, reservation_cancelable: 12 })
  }
}
