/*
 * Serves the courts of clubs: their records, the schedule of a day, the opening and price rules,
 * and a search for free courts across clubs. The rules are rows of their own in workingHours, tied
 * to a court by court_id, so code that changes them works on that table and reads the outcome back
 * through hoursOf. They arrive in two forms: as days and hours that cronOf turns into a cron text,
 * or as finished cron texts that hoursIn tests. The search spreads courtResource and replaces its
 * rows, so changes to the first resource can reach the second.
 */
import {
  administrators, anyOf, bit, byDistance, fail, failOnErrors, flag, idOf, ids, idsOf, oneOf, onlyIf, recordId,
  resource, routes, text, update,
  type Body, type Call, type Field,
} from '../engine'
import { mayBookIn } from '../booking'
import { parseDay, slotsWithMemberPrices, timeCode, type Slot } from '../courtDay'
import { moment } from '../clock'
import { storePicture } from '../pictures'
import { clubs, membershipTypes, sports, surfaces } from '../tables/clubs'
import { courts, hoursCategories, plainCourt, workingHours, type CourtRow, type HoursRow } from '../tables/courts'
import { bookedPeople, showOnSlot } from './bookings'

const hoursOf = (court: CourtRow) => workingHours.where(rule => rule.court_id === court.id)
const showHours = ({ id, cron, price, membership_id, category_id }: HoursRow) => ({ id, cron, price, membership_id, category_id })

/**
 * The values that free slots share. showSlot adds the id 0, the time, the price and an empty list
 * of players.
 */
const freeSlot = { type: 'players', name: '', category: null, competition: null, created_by: null, is_paid: false, payment_invoice: null }

function showSlot({ time, from, price, booking }: Slot, call: Call) {
  if (!booking) return { ...freeSlot, id: 0, time, price, players: [], from: moment(from) }
  // Keys after the spread replace those of the booking. An end code of 0 becomes 2400, so a
  // booking until midnight doesn't seem to end before it starts. Without a signed-in user, the
  // list of players stays empty.
  return {
    ...showOnSlot(booking),
    time,
    price: 0,
    start_time: timeCode(booking.from),
    end_time: timeCode(booking.to) || 2400,
    players: call.user ? bookedPeople(booking) : [],
  }
}

/**
 * Keys the slots of the requested day by their time code. If two slots had the same time, the
 * later one would replace the earlier.
 */
const showDay = (court: CourtRow, call: Call) => ({
  parsed_reservations: Object.fromEntries(
    slotsWithMemberPrices(call, court, parseDay(call.params.date)).map(slot => [slot.time, showSlot(slot, call)]),
  ),
})

/**
 * A picture sent as "image" takes precedence over the field's own key. If the request has neither,
 * the result is undefined, which means no new value, unlike null.
 */
const heroImage: Field<string | null> = (body, key) => {
  if (body.image) return storePicture(body.image)
  return key in body ? storePicture(body[key]) : undefined
}

/**
 * A missing, zero or non-numeric filter falls back to the club of the call.
 */
const clubOfFilter = (call: Call) => Number(call.filters.club_id) || call.clubId

/**
 * Kept in a constant because the search below spreads it and the admin route updates through it.
 * The record sets surface_id and sports to undefined, so JSON drops them: surface replaces the
 * one, the sports include the other.
 */
const courtResource = resource<CourtRow>({
  paths: ['court'],
  table: courts,
  visitors: call => call.method === 'GET' && Boolean(call.params.date),
  show: court => ({
    ...court,
    surface_id: undefined,
    sports: undefined,
    surface: surfaces.get(court.surface_id) ?? null,
    working_hours: hoursOf(court).map(showHours),
  }),
  include: {
    // Ids without a matching sport are left out, so the list has no gaps.
    sports: court => court.sports.map(id => sports.get(id)).filter(sport => sport !== undefined),
    club: ({ club_id }) => {
      const { id, name, logo, city } = clubs.need(club_id)
      return { id, name, logo: logo ?? '', city }
    },
  },
  params: { date: showDay },
  rows: call => courts.where(court => court.club_id === clubOfFilter(call)),
  filter: { is_active: onlyIf(court => court.is_active), club_id: anyOf(court => court.club_id) },
  order: 'order,id',
  unpaged: true,

  may: { create: administrators, update: administrators, delete: administrators },
  fields: {
    name: text,
    is_active: flag,
    type: oneOf('open', 'closed'),
    lights: flag,
    surface_id: recordId('surface'),
    sports: ids,
    reservation_duration: oneOf(60, 30),
    reservation_hole: bit,
    member_reservation: flag,
    reservation_confirmation: flag,
    show_on_velmora: flag,
    hero_image: heroImage,
  },
  required: ['name'],
  // The club is set here and isn't among the fields, so it is chosen when a court is created.
  defaults: call => ({ ...plainCourt(), name: '', club_id: idOf(call.body.club_id) ?? call.clubId }),
  create(save, call) {
    // Tests the rules before the court is saved: invalid hours must not leave a new court behind.
    // Storing them has to wait until after save, as they need the court's id.
    const rules = hoursIn(call.body.working_hours)
    const court = save()
    replaceHours(court, rules)
    return court
  },
  delete(court, remove) {
    remove()
    for (const rule of hoursOf(court)) workingHours.remove(rule.id)
  },
})

/** The cron format of opening rules: "0 8-20 * * 1,2" is Monday and Tuesday from 8 to 20; "*": all days. */
function cronOf(days: number[], hours: number[]) {
  // Both errors are gathered into one answer. This has to come first, because Math.min and
  // Math.max of an empty list give infinite numbers.
  failOnErrors({ ...(!days.length && { days: [{ hr: 'Odaberite dan.', en: 'Choose a day.' }] }), ...(!hours.length && { hours: [{ hr: 'Odaberite sat.', en: 'Choose an hour.' }] }) })
  const listed = days.length === 7 ? '*' : days.sort((a, b) => a - b).join(',')
  // The end is the hour after the last one chosen: the hours 8, 9 and 19 give "8-20". Just the
  // lowest and the highest count, so the range also covers the hours between them.
  return `0 ${Math.min(...hours)}-${Math.max(...hours) + 1} * * ${listed}`
}

/**
 * Removes duplicates after the conversion to numbers, so "3" and 3 count once. cronOf relies on
 * this when it takes seven days for the whole week.
 */
const numbersIn = (value: unknown, low: number, high: number) =>
  [...new Set((Array.isArray(value) ? value : []).map(Number))].filter(item => Number.isInteger(item) && item >= low && item <= high)

/** The membership of a price rule. null for the basic one: it pays the general price. */
const membershipIdFor = (value: unknown) => {
  const type = membershipTypes.get(idOf(value))
  return type && !type.basic ? type.id : null
}

function addHours(court: CourtRow, days: number[], { hours, price, membership, category }: Body) {
  return workingHours.add({
    court_id: court.id,
    cron: cronOf(days, numbersIn(hours, 0, 23)),
    price: Number(price) || 0,
    membership_id: membershipIdFor(membership),
    category_id: hoursCategories.get(idOf(category))?.id ?? null,
  })
}

/** The price rules in a request, without those with a category. */
function hoursIn(sent: unknown) {
  // Rules with a category are skipped because replaceHours keeps the stored ones. A client can
  // thus send back the full list without doubling them. Anything but an array counts as an empty
  // list.
  const rules = ((Array.isArray(sent) ? sent : []) as Body[]).filter(({ category_id }) => !category_id)
  // One bad rule rejects the whole request before a stored rule is removed. "0 8-20 * * 1,2"
  // passes, "0 8-20 * * 1-5" doesn't: days have to be listed singly.
  if (rules.some(({ cron }) => !/^0 \d+-\d+ \* \* (\*|[0-7](,[0-7])*)$/.test(String(cron)))) failOnErrors({ working_hours: [{ hr: 'Radno vrijeme nije ispravno.', en: 'These are no valid hours.' }] })
  return rules
}

/** Replaces the court's price rules. Rules with a category stay. */
function replaceHours(court: CourtRow, rules: Body[]) {
  for (const rule of hoursOf(court)) if (!rule.category_id) workingHours.remove(rule.id)
  // Accepts membership_id too, the name under which showHours returns it.
  for (const { cron, price, membership, membership_id } of rules) {
    workingHours.add({
      court_id: court.id,
      cron: String(cron),
      price: Number(price) || 0,
      membership_id: membershipIdFor(membership ?? membership_id),
      category_id: null,
    })
  }
}

/**
 * Checks the right for the club that owns the court, which may differ from the club of the call.
 */
function courtToChange(call: Call, id: string) {
  const court = courts.need(call.id(id))
  return call.isAdministrator(court.club_id) ? court : fail(403, 'nematePravoNaOvuRadnju')
}

/** The portal's search for courts with a free slot between two hours. */
resource<CourtRow>({
  ...courtResource,
  paths: ['court/free'],
  may: undefined,
  rows(call) {
    // A missing or zero limit means the start or the end of the day.
    const [from, to] = [Number(call.params.from) || 0, Number(call.params.to) || 24]
    const day = parseDay(call.params.date)
    // Time codes count hundredths of an hour, so 60 minutes are 100 and 30 minutes are 50. For a
    // search from 8 to 10 on a 60-minute court, a slot at 900 fits (900 + 100 <= 1000), but one at
    // 950 doesn't.
    const step = (court: CourtRow) => (court.reservation_duration === 60 ? 100 : 50)
    const hasTime = (court: CourtRow) =>
      slotsWithMemberPrices(call, court, day).some(({ time, booking }) => !booking && time >= from * 100 && time + step(court) <= to * 100)
    // Leaves out courts that the user can't book. Shows all to visitors, who may be members.
    const mayBook = ({ club_id, member_reservation }: CourtRow) =>
      !call.user || call.isStaff(club_id) || (member_reservation && mayBookIn(call.user, club_id))
    // hasTime comes last because it works out the court's slots for the day, which the cheaper
    // tests can spare.
    return courts.where(court => clubs.get(court.club_id)?.is_active === true && mayBook(court) && hasTime(court))
  },
  filter: {
    is_active: onlyIf(court => court.is_active),
    lights: anyOf(court => Number(court.lights)),
    sport: anyOf(court => court.sports),
    surface: anyOf(court => court.surface_id),
    show_on_velmora: onlyIf(court => court.show_on_velmora),
  },
  sort: { distance: byDistance(court => clubs.get(court.club_id)) },
  order: 'distance',
  unpaged: false,
  pageSize: 10,
})

routes({
  'POST v2/court/:court_id/working_hours': call => {
    const court = courtToChange(call, 'court_id')
    // Without a list, the body describes one rule to add. With a list, the rules without a
    // category are replaced, and an empty list removes them.
    if (!('working_hours' in call.body)) return showHours(addHours(court, numbersIn(call.body.days, 1, 7), call.body))
    replaceHours(court, hoursIn(call.body.working_hours))
    return hoursOf(court).map(showHours)
  },
  'DELETE v2/court/:court_id/working_hours/:id': call => {
    const court = courtToChange(call, 'court_id')
    const rule = workingHours.need(call.id())
    // The right was checked for the court in the path, so a rule of another court counts as not
    // found.
    if (rule.court_id !== court.id) fail(404, 'nemaPodataka')
    workingHours.remove(rule.id)
  },
  'PUT admin/court/:id': call => update(courtResource, call),
  /** In this request, 0 is Monday. */
  'POST admin/court/:id/hours': call => showHours(addHours(courtToChange(call, 'id'), numbersIn(call.body.days, 0, 6).map(day => day + 1), call.body)),
  'PUT v2/club/court/order': call => {
    if (!call.isAdministrator()) fail(403, 'nematePravoNaOvuRadnju')
    for (const [i, id] of idsOf(call.body.order).entries()) {
      const court = courts.need(id)
      if (court.club_id !== call.clubId) fail(422, 'This court belongs to another club')
      // Positions start at 1. Courts that the list doesn't name keep their number.
      court.order = i + 1
    }
    return {}
  },
})
