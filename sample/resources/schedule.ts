/*
 * Serves the matches of one day in a club's schedule, a page at a time. The route picks the day's
 * bookings, puts those that are over last, and has `showEntry` add the court, the sides, the state
 * of the game and earlier meetings of the sides. It stores nothing.
 */
import { courtOf } from '../booking'
import { dayOf, hoursFromNow, moment } from '../clock'
import { routes, show, showAll, type Call } from '../engine'
import { peopleOf } from '../people'
import { portalClubId } from '../rights'
import { teams } from '../tables/accounts'
import { bookings, type BookingRow } from '../tables/bookings'
import { games } from '../tables/games'
import { resultOf, results } from '../tables/results'
import { hasSide, mutualFigures } from './statistics'
import { resultResource } from './results'
import { teamResource } from './teams'

const onPage = 20
const lastMeetings = 5

/**
 * Gives null for a booking without a game. A game without a result still gives an object, with
 * `live` and `result` null.
 */
function liveOf(gameId: number | null) {
  const game = games.get(gameId)
  if (!game) return null
  const result = resultOf(game.id)
  return {
    id: game.id,
    live: result?.live ?? null,
    result: result
      ? { id: result.id, game_id: game.id, live_data: result.live_data, verified: result.verified_at ? 1 : null }
      : null,
  }
}

/** Earlier results between the two sides. */
function meetings({ sides }: BookingRow, call: Call) {
  const earlier = results.where(result => result.verified_at !== null && sides.every(id => hasSide(result, id)))
  // Newest first, so the cut keeps the latest five.
  const latest = earlier.sort((a, b) => (a.created_at < b.created_at ? 1 : -1)).slice(0, lastMeetings)
  // With a single side, `every` above would match all of its results, so the list is sent only for
  // exactly two sides.
  return { results: sides.length === 2 ? showAll(resultResource, latest, call) : [], ...mutualFigures(sides) }
}

/** A booking in the schedule of matches. */
export const showEntry = (booking: BookingRow, call: Call) => ({
  id: booking.id,
  from: booking.from,
  court: courtOf(booking),
  players: booking.sides.map(id => show(teamResource, teams.need(id), call)),
  game: liveOf(booking.game_id),
  vsStats: meetings(booking, call),
})

routes({
  'GET club/schedule/:date'(call) {
    const twoHoursAgo = moment(hoursFromNow(-2))
    // At 18:00, a match that began at 15:30 is over and one that began at 16:30 isn't.
    const isOver = ({ from }: BookingRow) => from < twoHoursAgo
    // The portal club sees the matches of all clubs. `Number(isOver)` is 0 or 1, so current
    // matches come first, and each part is ordered by start.
    const announced = bookings
      .where(({ club_id, deleted_at, from }) =>
        !deleted_at && dayOf(from) === call.path.date && (call.clubId === portalClubId || club_id === call.clubId))
      .sort((a, b) => Number(isOver(a)) - Number(isOver(b)) || (a.from < b.from ? -1 : 1))
    // A missing or unreadable `from` parses to NaN and becomes 0, which lets the whole day
    // through.
    const since = Date.parse(call.params.from ?? '') || 0
    const upcoming = announced.filter(({ from }) => Date.parse(from) > since)
    const first = ((call.page ?? 1) - 1) * onPage
    const data = upcoming.slice(first, first + onPage)
      .map(booking => ({ ...showEntry(booking, call.forInclude('entry')), ...(call.includes.has('watchers') && { watchers: peopleOf(booking.watchers) }) }))
    // With 41 upcoming matches there are 3 pages; an empty day still has 1.
    return { data, meta: { total: announced.length, last_page: Math.max(1, Math.ceil(upcoming.length / onPage)) } }
  },
})
