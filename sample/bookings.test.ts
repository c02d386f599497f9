// @vitest-environment node
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { as } from './caller'
import { day, dayOf, moment, now, onDay } from './clock'
import { connect } from './realtime'
import { seedAll } from './seed'
import { account } from './tables/accounts'
import { pair, pairIds, personId } from './seed/accounts'
import { bookings, plainBooking, type BookingRow } from './tables/bookings'
import { court } from './seed/courts'
import { games } from './tables/games'
import { notifications } from './tables/notifications'
import { group } from './seed/school'

/** A Tuesday morning: most of the day can still be booked, and weekday prices apply until 17:00. */
const morning = new Date(2026, 5, 9, 7, 30)

// Only Date is faked, so timers and promises still run normally. The clock is set before seeding,
// so that dates taken from it during seeding start from the fixed morning. The seeded bookings are
// removed because the tests below count rows and expect free slots. Vitest runs the returned
// function after each test, which restores the real clock.
beforeEach(() => {
  vi.useFakeTimers({ toFake: ['Date'], now: morning })
  seedAll()
  for (const { id } of bookings.rows) bookings.remove(id)
  return () => vi.useRealTimers()
})

const member = as(account.member)
const cashier = as(account.cashier)
const premiumHolder = 49

/**
 * Times are in hundredths of an hour: 950 is 9:30 and 1100 is 11:00. The price of 999 is there to
 * be ignored, as the expected prices below come from the court's own rules.
 */
const slots = (...times: number[]) => times.map(time => ({ id: 0, time, price: 999 }))
/**
 * A function rather than a constant, because day(1) has to be read after the clock is faked.
 * Fields in `more` replace the defaults whole, so a test that passes `players` must list the
 * booker too if it wants them sent.
 */
const request = (more: object = {}) => ({
  date: day(1), times: slots(1000), players: [{ id: account.member }, {}], group: {}, repeat: 0, every_other_week: false, court_id: court.clay, name: '', ...more,
})
const slotAt = async (courtId: number, date: string, time: number) =>
  (await member(`GET v2/court/${courtId}?date=${date}`)).data.parsed_reservations[time]
/**
 * Writes straight to the table, past the checks of the booking request, so a test can place
 * bookings that already started or were cancelled. The returned row is the live one: tests read
 * its later changes from it.
 */
const addBooking = (fields: Partial<BookingRow>) =>
  bookings.add({
    ...plainBooking(),
    club_id: 1,
    court_id: court.clay,
    from: moment(onDay(3, 10)),
    to: moment(onDay(3, 11)),
    sides: [account.member],
    ...fields,
  })

describe('booking', () => {
  it('a member books all slots from the first to the last, and the sides share the discounted price', async () => {
    // The times are out of order and leave out 1000. The span runs from the lowest to the highest,
    // so the middle slot is booked as well.
    const { status, data } = await member('POST v2/reservation', {
      json: request({ court_id: court.hard, times: slots(1050, 950), players: [{ id: account.member }, { id: 30 }] }),
    })
    expect(status).toBe(200)
    // Three half hours at 5 €, less 10 % each: 4.5 rounds up to 5.
    expect(data).toMatchObject({ type: 'players', prices: [7.5, 7.5], is_paid: false, from: moment(onDay(1, 9, 30)), to: moment(onDay(1, 11)) })
    for (const time of [950, 1000, 1050]) {
      // The start and end are those of the whole booking, whichever of its three slots is read.
      expect(await slotAt(court.hard, day(1), time)).toMatchObject({ id: data.id, start_time: 950, end_time: 1100, players: [{ id: account.member, membership: 'Godišnja' }, { id: 30 }] })
    }
    // The end is exclusive: a booking until 11:00 leaves the slot that starts at 11:00 free.
    expect(await slotAt(court.hard, day(1), 1100)).toMatchObject({ id: 0, price: 5, players: [] })

    // The total of 15 stays when a player is taken off, and the one who remains owes it in full.
    const alone = await member(`PUT v2/reservation/${data.id}`, { json: { ...data, players: [data.players[0]] } })
    expect(alone.data.prices).toEqual([15])
  })

  it.each<[string, object, number, string?]>([
    ['a period with a taken slot', { times: slots(900, 1300) }, 409, 'naalostTerminJeUMeuvremenuRezerviran'],
    ['hours in which the court is closed', { times: slots(700) }, 422],
    ['a day beyond the membership', { date: day(8) }, 403],
    ['a court that only staff can book', { court_id: court.staffOnly }, 403],
    ['a type of booking that only staff can make', { type: 'special', players: [] }, 403],
    ['a training, without being a trainer', { type: 'school_group', group: { id: group.a } }, 403],
    ['no slot', { times: [] }, 422],
  ])('a member can’t book %s', async (_what, more, status, message) => {
    // Lies inside the period from 900 to 1300 but touches neither end, so that case fails only if
    // the slots in between are checked too.
    addBooking({ from: moment(onDay(1, 11)), to: moment(onDay(1, 12)) })
    const response = await member('POST v2/reservation', { json: request(more) })
    expect(response.status).toBe(status)
    if (message) expect(response.data.message).toBe(message)
    // The one row is the booking added above, so the refused request stored nothing.
    expect(bookings.rows).toHaveLength(1)
  })

  it('staff can book slots that started more than a minute ago, and courts that members can’t book', async () => {
    // At 10:01 the 10:00 slot began exactly 60,000 ms ago, the first moment at which a member is
    // refused. The member tries first, and the refusal leaves the slot free for the cashier.
    vi.setSystemTime(onDay(0, 10, 1))
    const today = request({ date: day() })
    expect((await member('POST v2/reservation', { json: today })).status).toBe(409)
    expect((await cashier('POST v2/reservation', { json: today })).status).toBe(200)
    // Day 200 also shows that the limit on booking ahead doesn't apply to staff.
    expect((await cashier('POST v2/reservation', { json: request({ date: day(200), court_id: court.staffOnly }) })).status).toBe(200)
  })

  it('a member can’t exceed the active hours of their membership, not even with repeats', async () => {
    const holder = as(premiumHolder)
    // The holder is the first player on purpose: the limit on hours is checked only when the first
    // side is the user who books.
    const book = (date: string, more = {}) => holder('POST v2/reservation', { json: request({ date, players: [{ id: premiumHolder }], times: slots(1000, 1100), ...more }) })
    expect((await book(day(1))).status).toBe(200)
    // One booking is held and this asks for two more, which together exceed the limit. The request
    // is refused as a whole, so the next line can still take day 2 as the second booking, and a
    // third fails again. The repeat falls on day 9, but the limit on days ahead looks only at the
    // first date.
    expect((await book(day(2), { repeat: 1 })).data.message).toBe('Player has too many reservations')
    expect((await book(day(2))).status).toBe(200)
    expect((await book(day(3))).status).toBe(422)
  })

  it('a user who isn’t a member can book only in clubs that don’t confirm their members', async () => {
    const nonMember = as(account.other)
    expect((await nonMember('POST v2/reservation', { json: request({ players: [] }) })).data.message).toBe('akoEliteRezerviratiTereneMorateSePrijavitiUKlub')
    const { data } = await nonMember('GET v2/court?filter[club_id]=4')
    // Day 90 is accepted because the limit on days ahead comes from a membership, and this user
    // has none here. With an empty player list, the booker becomes the player.
    const response = await nonMember('POST v2/reservation', { json: request({ court_id: data.data[0].id, players: [], date: day(90) }) })
    expect(response.data.players).toMatchObject([{ id: account.other }])
  })

  it('a cashier books repeats, which skip weeks with a taken slot', async () => {
    addBooking({ from: moment(onDay(15, 10)), to: moment(onDay(15, 11)) })
    await cashier('POST v2/reservation', { json: request({ repeat: 3, type: 'in_behalf', players: [{ id: 30 }] }) })
    await cashier('POST v2/reservation', { json: request({ repeat: 2, every_other_week: true, times: slots(1200) }) })
    const days = (hour: number) => bookings.where(row => new Date(row.from).getHours() === hour).map(row => dayOf(row.from))
    // The repeats aim at days 8, 15 and 22. Day 15 is taken and is dropped, not made up for with
    // day 29. It is listed first only because its row was added before the others.
    expect(days(10)).toEqual([day(15), day(1), day(8), day(22)])
    expect(days(12)).toEqual([day(1), day(15), day(29)])
  })

  it('a proposed court time can be booked only once', async () => {
    const term = { date: day(2), times: slots(1800), court_id: court.clay, message_id: 1, players: [{ id: 30, type: 'player' }, { id: account.member, type: 'player' }] }
    expect((await member('POST v2/reservation', { json: term })).data.players).toMatchObject([{ id: 30 }, { id: account.member }])
    // Another user with another partner asks for the same slot, which the first booking already
    // holds.
    const second = await as(31)('POST v2/reservation', { json: { ...term, players: [{ id: 30 }, { id: 31 }] } })
    expect(second.status).toBe(409)
  })

  it('a player books a court for a match, and the match shows the booking until it is cancelled', async () => {
    const game = games.first(({ sides }) => sides.includes(account.member))!
    // No players are sent: they are taken from the sides of the match.
    const json = { date: day(2), times: slots(1800), group: {}, game: String(game.id), repeat: null, court_id: court.clay }
    expect((await as(premiumHolder)('POST v2/reservation', { json })).status).toBe(403)
    const { data } = await member('POST v2/reservation', { json })
    expect(data).toMatchObject({
      players: game.sides.map(id => ({ id })),
      competition: { object: { league_id: 1 } },
      game: { id: game.id, reservation: { id: data.id } },
    })
    // A function, so that the match is fetched again after the cancellation.
    const reservation = async () => (await member(`GET v2/game/${game.id}`)).data.reservation
    expect(await reservation()).toMatchObject({ id: data.id, court: { id: court.clay } })
    // Neither user plays in the match, but the organiser runs the league.
    expect((await as(premiumHolder)(`DELETE v2/reservation/${data.id}`)).status).toBe(403)
    expect((await as(account.organiser)(`DELETE v2/reservation/${data.id}`)).status).toBe(204)
    expect(await reservation()).toBeNull()
  })

  it('a pair on a booking stays a pair when its players are sent one by one', async () => {
    const { id, from } = addBooking({ type: 'doubles', sides: [pair.member, pairIds[5]!], total: 20, prices: [10, 10] })
    const slot = await slotAt(court.clay, dayOf(from), 1000)
    expect(slot.players).toHaveLength(4)
    // The first two players are the two halves of one pair. Both map to the pair's id and
    // duplicates are merged, so a single side is left and owes all 20.
    const { data } = await member(`PUT v2/reservation/${id}`, { json: { ...slot, players: slot.players.slice(0, 2) } })
    expect(data).toMatchObject({ players: [{ id: pair.member }], prices: [20], type: 'doubles' })
    // The price is split by players, not by sides: 20 over four people is 5 each, so the pair owes
    // 10 and the two single players 5 each.
    const substituted = await member(`PUT v2/reservation/${id}`, { json: { ...slot, players: [...slot.players.slice(0, 3), { id: 44 }] } })
    expect(substituted.data.prices).toEqual([10, 5, 5])
  })

  it('the partner is notified of a booking and its cancellation, and open pages of that day reload', async () => {
    const events: string[] = []
    const { receive, close } = connect(text => events.push(JSON.parse(text).event), 'http://localhost')
    // The channel name has to match the one that publishChanges builds from the club and the day,
    // or no event arrives.
    receive(JSON.stringify({ event: 'pusher:subscribe', data: { channel: `courts.1.${day(1)}` } }))
    const { data } = await member('POST v2/reservation', { json: request({ players: [{ id: account.member }, { id: 30 }] }) })
    await member(`DELETE v2/reservation/${data.id}`)
    close()
    // Booking and cancelling publish the same event name, hence two. The filter leaves out other
    // messages on the connection.
    expect(events.filter(event => event === 'NewReservationCreated')).toHaveLength(2)
    expect(notifications.where(row => row.user_id === 30).map(row => row.type.split('\\').at(-1))).toEqual(['AddedToReservation', 'ReservationCanceled'])
  })
})

describe('cancelling', () => {
  it.each([
    ['a player can cancel 24 hours ahead', account.member, 24, 204],
    ['a player can’t cancel 23 hours and 59 minutes ahead', account.member, 23.98, 403],
    ['a member who doesn’t play can’t cancel', account.organiser, 48, 403],
    ['a cashier can cancel after the start', account.cashier, -1, 204],
  ])('%s', async (_who, userId, hours, status) => {
    // The frozen clock makes 24 hours exact. The time left is cut to whole hours before it is
    // compared with the notice, so 23.98 counts as 23 and is refused, and with a running clock 24
    // would slip to 23 as well.
    const from = now().getTime() + hours * 3_600_000
    const { id } = addBooking({ from: moment(new Date(from)), to: moment(new Date(from + 3_600_000)) })
    expect((await as(userId)(`DELETE v2/reservation/${id}`)).status).toBe(status)
    // A cancelled booking stays in the table, marked with who cancelled it.
    expect(bookings.need(id)).toMatchObject(status === 204 ? { canceled_by_id: userId } : { deleted_at: null })
  })

  it('a player cancels several bookings, all or none, and cancelled ones are skipped', async () => {
    const gone = addBooking({ deleted_at: moment(), canceled_by_id: 3 })
    // Starts in an hour and a half, too late for this member to cancel.
    const late = addBooking({ from: moment(onDay(0, 9)) })
    const free = addBooking({})
    const cancel = (...reservations: BookingRow[]) => member('POST v2/reservation/deleteMany', { json: { reservations } })
    // The booking that can be cancelled comes first, so cancelling while still checking would
    // leave it deleted and fail the next line.
    expect((await cancel(free, late)).status).toBe(403)
    expect(free.deleted_at).toBeNull()
    expect((await cancel(gone, free)).status).toBe(200)
    // The skipped booking keeps the user who first cancelled it.
    expect([gone.canceled_by_id, free.canceled_by_id]).toEqual([3, account.member])
    expect(await slotAt(court.clay, dayOf(free.from), 1000)).toMatchObject({ id: 0 })
  })
})

describe('courts', () => {
  it('a court is open by its weekly rules, and the rule with the fewest hours sets the member’s price', async () => {
    const admin = as(account.admin)
    const { data } = await admin('POST v2/court', { json: { name: 'Teren 7', surface: { id: 1 }, reservation_duration: 60 } })
    const add = (json: object) => admin(`POST v2/court/${data.id}/working_hours`, { json })
    // The hours are unsorted and have a gap. They become one range from the lowest to an hour past
    // the highest, and seven days become a star.
    expect((await add({ days: ['1', '2', '3', '4', '5', '6', '7'], hours: [12, 8], price: 9 })).data.cron).toBe('0 8-13 * * *')
    await add({ days: ['3'], hours: [8, 9], price: 5, membership: { id: 2 } })
    expect((await add({ days: ['3'], hours: [], price: 5 })).status).toBe(422)
    expect((await member(`POST v2/court/${data.id}/working_hours`, { json: { days: ['1'], hours: [8], price: 0 } })).status).toBe(403)

    expect((await admin('POST v2/court', { json: { name: 'Refused', working_hours: [{ cron: 'always' }] } })).status).toBe(422)
    // One pattern checks both courts: the refused one must not appear after the new one, so a
    // rejected rule must not leave its court behind.
    expect(JSON.stringify((await admin('GET v2/court')).data)).toMatch(/Teren 7(?!.*Refused)/)

    const prices = async (userId: number) => {
      const response = await as(userId)(`GET v2/court/${data.id}?date=${day(1)}`)
      return Object.values(response.data.parsed_reservations).map(slot => (slot as { price: number }).price)
    }
    // Day 1 is a Wednesday, day 3 in the rules. Hours 8 and 9 have the membership's price, and the
    // other three the general one.
    expect(await prices(account.member)).toEqual([5, 5, 9, 9, 9])
    expect(await prices(personId.basicOnly)).toEqual([9, 9, 9, 9, 9])

    await add({ days: ['3'], hours: [10], price: 0 })
    await add({ days: ['1', '2', '3', '4', '5'], hours: [8, 12], price: 11 })
    // The rule for one hour a week wins at 10, and its price of 0 counts as a price. Elsewhere the
    // weekday rule with 25 hours a week beats the general one with 35.
    expect(await prices(personId.basicOnly)).toEqual([11, 11, 0, 11, 11])
    await admin('DELETE v2/club/1/membership/2')
    // Without the membership, its rule for two hours no longer sets the price, though it covers
    // fewer hours than the weekday rule.
    expect(await prices(account.member)).toEqual([11, 11, 0, 11, 11])
  })

  it('a user searches the portal for courts with a free slot between two hours', async () => {
    const search = async () => (await member(`GET v2/court/free?date=${day(1)}&from=10&to=11&filter[show_on_velmora]=1&include=club&limit=50`)).data.data as { id: number; club: { id: number } }[]
    const before = await search()
    addBooking({ from: moment(onDay(1, 10)), to: moment(onDay(1, 11)) })
    // Just the booked court drops out, and the order of the rest stays the same.
    expect((await search()).map(({ id }) => id)).toEqual(before.map(({ id }) => id).filter(id => id !== court.clay))
    const clubIds = before.map(({ club }) => club.id)
    // Counts the places where the club changes along the list. This equals the number of clubs
    // only if the courts of a club stand together: 1, 1, 4 gives two for two clubs, but 1, 4, 1
    // gives three.
    expect(clubIds.filter((id, i) => id !== clubIds[i - 1])).toHaveLength(new Set(clubIds).size)
  })
})
