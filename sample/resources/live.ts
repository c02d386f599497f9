/*
 * Runs the live scoring of a match over two routes: POST starts it, and PUT changes or ends it.
 * Starting stores the umpire's state in the match's result row, which is created if there is none,
 * and later updates need that state to be present. While play goes on, each update replaces the
 * state; ending copies its sets into the result's own score and hands the result to the
 * competition. Both routes finish by publishing the match and answering with the result.
 */
import { moment } from '../clock'
import { fail, failOnErrors, routes, show, type Call } from '../engine'
import type { Body } from '../engine'
import { managesMatch, requestConfirmation, updateCompetition } from '../matches'
import { publish } from '../realtime'
import { fiveSets, winnerOf, type Score } from '../score'
import { games, type GameRow } from '../tables/games'
import { resultOf, results, type ResultRow } from '../tables/results'
import { gameResource } from './games'
import { resultResource } from './results'

/** The fields of the umpire's state that the service reads. The state is stored exactly as sent. */
interface LiveState {
  umpire: number | null
  firstPlayerPoints: number
  secondPlayerPoints: number
  sets: Score[]
  tieBreak: Score[]
}

const stateOf = ({ live_data }: ResultRow) => live_data as unknown as LiveState | null

function stateIn(call: Call) {
  const state = call.body.live_data as Body | null
  return Array.isArray(state?.sets) ? state : failOnErrors({ live_data: ['No state of a match'] })
}

/**
 * Looks at the current points and the first set only: sets starting with [0, 0] and no points mean
 * not begun, [1, 0] means begun.
 */
const hasBegun = (state: LiveState) => Boolean(state.firstPlayerPoints || state.secondPlayerPoints || state.sets[0]?.some(Boolean))

/** Publishes the new score to all viewers. They may not be signed in, so it contains only public data. */
function publishMatch(game: GameRow, result: ResultRow, call: Call) {
  publish(`live.${game.id}`, 'LiveResultUpdated', { game: show(gameResource, game, call.asVisitor()) })
  return show(resultResource, result, call)
}

function startLive(call: Call) {
  const game = games.need(call.id())
  if (!managesMatch(game, call)) fail(403, 'nematePravoNaOvuRadnju')
  if (game.sides.length < 2) failOnErrors({ players: [{ hr: 'Još se ne zna tko igra ovaj meč.', en: 'Nobody knows yet who plays this match.' }] })
  const live_data = stateIn(call)
  const existing = resultOf(game.id)
  const state = existing && stateOf(existing)
  // A second start is accepted only while the stored state is still at zero and the result is
  // unverified. A result without a live state is refused too, so its score is kept.
  if (existing && (!state || existing.verified_at || hasBegun(state))) fail(409, { hr: 'Ovaj je meč već počeo.', en: 'This match has begun.' })
  const result = existing ?? results.add({
    club_id: call.clubId,
    sides: game.sides,
    confirmed: [0, 0],
    sets: fiveSets([]),
    tie_break: fiveSets([]),
    points: 0,
    verified_at: null,
    created_at: moment(),
    confirmation_requested_at: moment(),
    surface_id: null,
    game_id: game.id,
    league_id: null,
    live: null,
    live_data: null,
  })
  Object.assign(result, { live: 1, live_data })
  return publishMatch(game, result, call)
}

function updateLive(call: Call) {
  const game = games.need(call.id())
  const result = resultOf(game.id)
  const state = result && stateOf(result)
  if (!state) return fail(404, { hr: 'Prijenos ovog meča više ne traje.', en: 'This match is no longer scored live.' })
  // The umpire is read from the stored state, not from the request. An accepted update replaces
  // the whole state, so it can also name another umpire.
  if (!managesMatch(game, call) && !call.isMe(state.umpire)) fail(403, { hr: 'Ovaj meč sudi netko drugi.', en: 'Somebody else is the umpire.' })
  if (result.verified_at) fail(409, { hr: 'Rezultat je već potvrđen.', en: 'This result is confirmed.' })
  if (Number(call.body.live) === 1) Object.assign(result, { live: 1, live_data: stateIn(call) })
  else {
    // Must be read before live becomes 0. A repeated ending request then copies the score again
    // without asking for confirmation twice.
    const isEnding = result.live === 1
    // The final score comes from the last stored state; live_data in an ending request is ignored.
    Object.assign(result, { live: 0, sets: fiveSets(state.sets), tie_break: fiveSets(state.tieBreak) })
    if (isEnding && winnerOf(result) !== null) requestConfirmation(result, call)
    updateCompetition(result, call)
  }
  return publishMatch(game, result, call)
}

routes({ 'POST v2/game/:id/live': startLive, 'PUT v2/game/:id/live': updateLive })
