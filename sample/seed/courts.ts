/*
 * Creates the courts of clubs 1 to 5 together with the price rules that belong to them. Club 1
 * gets six courts with fixed ids, each showing a different situation, because other seed code
 * refers to them through `court`. Clubs 2 to 5 get three courts each from a common template, with
 * ids given by the table. Price rules refer to courts by id, so a court is added before or
 * alongside its rules.
 */
import { courts, hoursCategories, plainCourt, workingHours, type CourtRow } from '../tables/courts'
import { membership } from './clubs'

/** Ids of the courts of club 1. */
export const court = { clay: 1, hard: 2, indoor: 3, staffOnly: 4, inactive: 5, withoutPrices: 6 } as const

const surface = { clay: 1, artificialClay: 2, artificialGrass: 4, carpet: 5, hard: 6 } as const
const sport = { tennis: 1, padel: 2, squash: 3, badminton: 4 } as const

/**
 * The hours and days become a cron expression: '8-17' on '6,7' gives `0 8-17 * * 6,7`. A null
 * `membership_id` leaves the rule without a membership.
 */
const price = (court_id: number, days: string, hours: string, amount: number, membership_id: number | null = null) =>
  workingHours.add({ court_id, cron: `0 ${hours} * * ${days}`, price: amount, membership_id, category_id: null })

function seedClubOne() {
  const add = (id: number, fields: Partial<CourtRow>) =>
    courts.add({ ...plainCourt(), id, name: `Teren ${id}`, club_id: 1, order: id, sports: [sport.tennis], ...fields })
  add(court.clay, { surface_id: surface.clay, lights: true, show_on_velmora: true })
  add(court.hard, { surface_id: surface.hard, reservation_duration: 30, reservation_hole: 0, show_on_velmora: true })
  add(court.indoor, { surface_id: surface.carpet, type: 'closed', lights: true, reservation_duration: 30, sports: [sport.tennis, sport.badminton] })
  add(court.staffOnly, { surface_id: surface.artificialClay, member_reservation: false })
  add(court.inactive, { surface_id: surface.clay, is_active: false })
  add(court.withoutPrices, { surface_id: surface.artificialGrass, is_active: false })

  const weekdays = '1,2,3,4,5'
  // Columns are court id, weekday daytime, weekday evening and weekend price. The sixth court is
  // left out on purpose of its name: it gets no rule at all.
  const prices = [
    [court.clay, 10, 14, 12],
    [court.hard, 5, 7, 6],
    [court.indoor, 8, 10, 9],
    [court.staffOnly, 8, 12, 10],
    [court.inactive, 10, 14, 12],
  ] as const
  for (const [id, day, evening, weekend] of prices) {
    price(id, weekdays, '8-17', day)
    price(id, weekdays, '17-22', evening)
    price(id, '6,7', '8-22', weekend)
    // Premium members pay 2 less in the evening, so 12 instead of 14 on the clay court. The staff
    // court has no such rule.
    if (id !== court.staffOnly) price(id, weekdays, '17-22', evening - 2, membership.premium)
  }
  // This free Sunday slot overlaps the weekend rule of the same court.
  price(court.clay, '7', '8-10', 0)
}

function seedOtherClubs() {
  const kinds = [
    { name: 'Centralni', sports: [sport.tennis], surface_id: surface.clay, lights: true, amount: 9 },
    { name: 'Padel', sports: [sport.padel], surface_id: surface.artificialGrass, lights: true, amount: 16 },
    { name: 'Dvorana', sports: [sport.badminton], surface_id: surface.carpet, type: 'closed' as const, amount: 7 },
  ]
  for (const club_id of [2, 3, 4, 5]) {
    // `amount` is taken out of the template here, so it sets the price and does not end up in the
    // court row.
    for (const [i, { amount, ...fields }] of kinds.entries()) {
      const sports = club_id === 5 && i === 2 ? [sport.squash] : fields.sports
      const { id } = courts.add({ ...plainCourt(), ...fields, sports, club_id, order: i + 1, show_on_velmora: true })
      // Prices rise by 1 from club to club: the first court costs 9 in club 2 and 12 in club 5.
      price(id, '*', '8-22', amount + club_id - 2)
    }
  }
}

export function seedCourts() {
  seedClubOne()
  seedOtherClubs()
  const category = { type: '', selected_type: {}, is_paid: 0 as const, club_id: 1 }
  hoursCategories.add({ ...category, name: 'Atraktivni termini', description: 'Radnim danom navečer', color: '#f0b429', is_attractive: 1 })
  hoursCategories.add({ ...category, name: 'Veterani', description: 'Prijepodneva za starije od 60', color: '#7a9cc6', is_attractive: 0 })
}
