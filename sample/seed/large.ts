import { moment, onDay } from '../clock'
import { account } from '../tables/accounts'
import { bookings, plainBooking } from '../tables/bookings'
import { courts, workingHours } from '../tables/courts'
import { addPerson } from './accounts'
import { court } from './courts'
import { add as addLeague, playPart } from './leagues'

/** Ids that no other seed data uses. */
const members = Array.from({ length: 2900 }, (_, i) => 1000 + i)
const days = { before: 31, after: 2 }

/** Adds copies of the first court until the club has 42 active ones. */
function seedCourts() {
  const [first, hours] = [courts.need(court.clay), workingHours.where(({ court_id }) => court_id === court.clay)]
  for (let number = courts.where(({ club_id }) => club_id === 1).length + 1; number <= 44; number++) {
    const { id: court_id } = courts.add({ ...first, id: undefined, name: `Teren ${number}`, order: number })
    for (const rule of hours) workingHours.add({ ...rule, id: undefined, court_id })
  }
}

/** Eleven bookings per day on each added court, by two members each. One in twenty is cancelled. */
function seedBookings() {
  const open = courts.where(({ club_id, is_active, id }) => club_id === 1 && is_active && id > court.withoutPrices)
  let n = 0
  for (let day = -days.before; day <= days.after; day++) {
    for (const { id: court_id } of open) {
      for (let i = 0; i < 11; i++, n++) {
        const sides = [members[(n * 7) % members.length]!, members[(n * 11 + 5) % members.length]!]
        const from = onDay(day, 8 + i + Math.floor(i / 4))
        bookings.add({
          ...plainBooking(),
          club_id: 1,
          court_id,
          from: moment(from),
          to: moment(new Date(from.getTime() + 3_600_000)),
          sides,
          total: 12,
          prices: [6, 6],
          is_paid: day < 0,
          created_by_id: sides[0]!,
          created_at: moment(onDay(day - 3)),
          ...(n % 20 === 0 && { deleted_at: moment(onDay(Math.min(day, 0) - 1)), canceled_by_id: sides[0]! }),
        })
      }
    }
  }
}

/** Makes club 1 as large as the largest clubs: 3,000 members, 42 courts, 400 bookings a day and a league of 40 groups. */
export function seedLargeClub() {
  for (const id of members) addPerson(id, { 1: { type: 'member', cashier: false, admin: false, message: null } })
  seedCourts()
  seedBookings()
  const groups = Array.from({ length: 40 }, (_, i) => [...(i === 20 ? [account.member] : []), ...members.slice(i * 7, i * 7 + 7)])
  playPart(addLeague({ name: 'Liga velikog kluba', status: '4', start_date: moment(onDay(-60)).slice(0, 10), finish_date: moment(onDay(30)).slice(0, 10) }, groups), 0.5)
}
