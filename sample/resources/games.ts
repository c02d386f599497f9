/*
 * Builds the record of a match from its row, its booking, its court and its result, and changes
 * its sides or its surrender code. What depends on the kind of competition is left to the object
 * from competitionFor. Both ways of changing a match call its check first, then store the change,
 * then call onChange, so a refusal leaves the match as it was. The result's "game" include is
 * added from here, because this module already imports the results.
 */
import { setSides } from '../booking'
import { dayOf } from '../clock'
import { extend, fail, failOnErrors, idsOf, resource, routes, show, type Call, type Field, type FieldErrors, type Resource } from '../engine'
import { competitionFor, isPlayerIn, managesMatch } from '../matches'
import { winnerOf } from '../score'
import { teams } from '../tables/accounts'
import { bookings } from '../tables/bookings'
import { courts } from '../tables/courts'
import { games, type GameRow, type SurrenderCode } from '../tables/games'
import { resultOf } from '../tables/results'
import { resultResource } from './results'
import { teamResource } from './teams'

/**
 * Details from the competition are spread last, so they replace fields of the team with the same
 * name.
 */
const showSides = (game: GameRow, call: Call) => game.sides.map(id => ({ ...show(teamResource, teams.need(id), call.forInclude('players')), ...competitionFor(game).sideDetails?.(game, id) }))

export const mayBookMatch = (game: GameRow, call: Call) => isPlayerIn(game, call) || managesMatch(game, call)

/**
 * Searches from the end: if a match was booked again, the latest booking that isn't deleted
 * counts.
 */
const bookingFor = (game: GameRow) => bookings.rows.findLast(booking => booking.game_id === game.id && !booking.deleted_at)

/** The match in a booking's record. */
export function matchOf(gameId: number | null, call: Call) {
  // Without an id or a matching row, the whole function gives null.
  const game = games.get(gameId)
  const booking = game && bookingFor(game)
  return game
    ? {
        id: game.id,
        players: showSides(game, call),
        reservation: booking ? { id: booking.id, from: booking.from, to: booking.to } : null,
      }
    : null
}

export function competitionOf(gameId: number | null) {
  const game = games.get(gameId)
  const competition = game && competitionFor(game)
  return competition ? { type: competition.type, object: competition.reference(game) } : null
}

/** The winning side, by surrender code. */
const winnerByCode: Record<string, 0 | 1> = { 1: 1, 2: 0 }

/**
 * A missing key gives undefined and an unknown code such as 7 gives null. An explicit null becomes
 * 0, because Number(null) is 0.
 */
const surrenderCode: Field<SurrenderCode> = (body, key) =>
  key in body ? ([0, 1, 2, 3] as const).find(code => code === Number(body[key])) ?? null : undefined

export const gameResource: Resource<GameRow> = resource<GameRow>({
  paths: ['game'],
  table: games,
  everyClub: true,
  // The winner comes from the result unless that is still live. Otherwise the surrender code
  // decides: 1 makes side 1 the winner, 2 makes side 0 the winner, and other codes give null.
  show(game, call) {
    const booking = bookingFor(game)
    const court = courts.get(booking?.court_id)
    const result = resultOf(game.id)
    // The time of the result takes precedence over the booked time, which may be all there is
    // before the match.
    const playedOn = result?.created_at ?? booking?.from
    return {
      id: game.id,
      players: showSides(game, call),
      is_doubles: competitionFor(game).isDoubles(game),
      is_surrendered: game.is_surrendered,
      reservation: booking ? { id: booking.id, from: booking.from, court: court ? { id: court.id, name: court.name } : null } : null,
      result: result ? show(resultResource, result, call.forInclude('result')) : null,
      live: result?.live ?? null,
      winner: result && result.live !== 1 ? winnerOf(result) : winnerByCode[String(game.is_surrendered)] ?? null,
      played_at: result?.created_at ?? null,
      date: playedOn ? dayOf(playedOn) : null,
      type_type: competitionFor(game).type,
    }
  },
  may: { update: (game, call) => managesMatch(game, call) || (game.group_id !== null && isPlayerIn(game, call)) },
  fields: { is_surrendered: surrenderCode },
  check({ is_surrendered, sides }): FieldErrors {
    // Code 1 needs a side at index 1. With one competitor in the match there is nobody to win, so
    // the code is refused.
    const winner = winnerByCode[String(is_surrendered)]
    return winner === undefined || sides[winner] ? {} : { is_surrendered: [{ hr: 'Protivnik još nije poznat.', en: 'The opponent isn’t known yet.' }] }
  },
  update(game, save, call) {
    // The competition can refuse here, before anything is saved. onChange has to follow save, so
    // that it sees the new code.
    competitionFor(game).check?.(game)
    save()
    competitionFor(game).onChange?.(game, call)
  },
})

extend(resultResource, {
  include: {
    game(result, call) {
      const game = games.get(result.game_id)
      return game && show(gameResource, game, call)
    },
  },
})

/**
 * Adding and removing share these steps; sidesOf derives the new list from the current match.
 */
function changeSides(call: Call, sidesOf: (game: GameRow) => number[]) {
  const game = games.need(call.id('game_id'))
  if (!managesMatch(game, call)) fail(403, 'nematePravoNaOvuRadnju')
  const sides = sidesOf(game)
  if (sides.length > 2 || sides.some(id => !teams.get(id))) failOnErrors({ players: [{ hr: 'Meč ima dvije strane.', en: 'A match has two sides.' }] })
  // Gets the new sides as well, because the match still has the old ones at this point.
  competitionFor(game).check?.(game, sides)
  // The code names a side by its position, so it would point at the wrong competitor once the
  // sides change.
  game.is_surrendered = null
  setSides(game, sides, call.me.id)
  competitionFor(game).onChange?.(game, call)
  return show(gameResource, game, call)
}

// POST replaces the whole list of sides, while DELETE keeps all but one.
routes({
  'POST v2/game/:game_id/user': call => changeSides(call, () => idsOf(call.body.players)),
  'DELETE v2/game/:game_id/user/:id': call => changeSides(call, game => game.sides.filter(id => id !== call.id())),
})
