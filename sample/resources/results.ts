/*
 * Serves match results and the comments on them. Entering, correcting, confirming and disputing a
 * result go through helpers from `matches`, which keep ratings, confirmation requests and
 * competitions in step with the stored row. A result reaches its match through `game_id`, or
 * through a match built on the spot for an Elo league, and that match helps decide who may manage
 * the result. `sides` and `confirmed` are parallel arrays, so an index means the same side in
 * both. A dispute ends in the same deletion as a delete request.
 */
import { dayOf, moment, now } from '../clock'
import {
  fail, failOnErrors, idOf, idsOf, resource, show, signedInUsers, text,
  type Call, type Field, type FieldErrors, type Resource,
} from '../engine'
import { applyRating, competitionFor, confirmResult, hasNonMember, isPlayerIn, managesMatch, notifySide, removeConfirmationRequests, requestConfirmation, revertRating, updateCompetition } from '../matches'
import { notify } from '../notify'
import { person } from '../people'
import { publish } from '../realtime'
import { fiveSets, winnerOf, type Score } from '../score'
import { displayName, playerIdsOf, teams } from '../tables/accounts'
import { surfaces } from '../tables/clubs'
import { games, type GameRow } from '../tables/games'
import { leagueGroups } from '../tables/leagues'
import { resultComments, resultOf, results, type CommentRow, type ResultRow } from '../tables/results'
import { hasSide, mutualFigures } from './statistics'
import { teamResource } from './teams'

const commentsOf = (result: ResultRow) => resultComments.where(comment => comment.result_id === result.id)

/**
 * Returns undefined when the request has no array under the key, which lets `update` fall back to
 * the stored sets.
 */
const scores: Field<Score[]> = (body, key) => {
  if (!Array.isArray(body[key])) return
  // Clamps to whole numbers from 0 to 99: 7.9 becomes 7, -3 becomes 0, 250 becomes 99, and "abc"
  // gives NaN, which `|| 0` turns into 0.
  const points = (value: unknown) => Math.max(0, Math.min(99, Math.floor(Number(value)) || 0))
  // The optional chaining lets a null set through as 0:0 instead of throwing.
  return fiveSets(body[key].map(set => [points((set as unknown[])?.[0]), points((set as unknown[])?.[1])]))
}

/** Checks that a result has two different sides and a winner. */
function check(result: ResultRow): FieldErrors {
  // `show` calls `teams.need` for both sides, so a result must not be stored with an unknown team.
  if (result.sides.length !== 2 || result.sides.some(id => !teams.get(id))) return { players: [{ hr: 'Meč ima dvije strane.', en: 'A match has two sides.' }] }
  const people = playerIdsOf(result.sides)
  // Sides with players 4, 7 and 7, 9 give four ids but only three different ones, so they are
  // refused.
  if (new Set(people).size < people.length) return { players: [{ hr: 'Nitko ne igra protiv sebe.', en: 'Nobody plays against himself.' }] }
  // A match that is still being played may be level, so only results that aren't live need a
  // winner.
  if (result.live !== 1 && winnerOf(result) === null) return { sets: [{ hr: 'Obje su strane osvojile jednako setova.', en: 'Both sides have won as many sets.' }] }
  return {}
}

/** The match for a result in an Elo league, in which players play without a schedule; undefined in other leagues. */
function eloMatch({ league_id, sides }: Pick<ResultRow, 'league_id' | 'sides'>): GameRow | undefined {
  // The row isn't stored here. Its `id` of 0 is a placeholder, which `createResult` replaces with
  // undefined before adding the match to `games`.
  const group = league_id ? leagueGroups.first(group => group.league_id === league_id) : undefined
  return group && { id: 0, group_id: group.id, round_id: null, sides, is_surrendered: null, created_at: moment() }
}

/** The result's match in a league or tournament; undefined for friendly matches. */
const matchOf = (result: Pick<ResultRow, 'game_id' | 'league_id' | 'sides'>) => games.get(result.game_id) ?? eloMatch(result)

const idsIn = (value: string) => value.split(',').map(Number)
/**
 * The ids are team ids, as in "12,15", and each of them must be a side of the result.
 */
const hasBoth = (value: string) => (result: ResultRow) => idsIn(value).every(id => hasSide(result, id))

const manages = (result: ResultRow, call: Call) => call.isAdministrator(result.club_id) || managesMatch(matchOf(result), call)
/**
 * The umpire has rights only while the result is live; once `live` is no longer 1, corrections are
 * left to those who pass `manages`.
 */
const isUmpire = ({ live, live_data }: ResultRow, call: Call) => live === 1 && call.isMe(Number(live_data?.umpire))
const mayCorrect = (result: ResultRow, call: Call) => manages(result, call) || isUmpire(result, call)

/**
 * A missing, unreadable or future time becomes the present, so a result can be dated back but not
 * ahead.
 */
const playedAt = (value: unknown) => {
  const time = new Date(String(value ?? ''))
  return moment(Number.isNaN(time.getTime()) || time > now() ? now() : time)
}

const otherSides = { players: [{ hr: 'Ovaj meč igraju drugi.', en: 'This match is played by others.' }] }

/** Saves a new result and asks the sides to confirm it, except the side that entered it. */
function createResult(save: (changes?: Partial<ResultRow>) => ResultRow, call: Call) {
  // Each check that can refuse the request comes before `save`, so a refusal here leaves no result
  // and no new game behind.
  const sides = idsOf(call.body.players)
  const game = games.get(idOf(call.body.game_id))
  if (game && !(sides.length === 2 && sides.every(id => game.sides.includes(id)))) failOnErrors(otherSides)
  if (game && resultOf(game.id)) fail(409, { hr: 'Rezultat ovog meča već je upisan.', en: 'This match has its result.' })
  if (game) competitionFor(game).check?.(game)
  const league_id = idOf(call.body.league_id)
  // A match is built only if the request names no stored game; otherwise one result would get two
  // games.
  const newMatch = game ? undefined : eloMatch({ league_id, sides })
  const group = leagueGroups.get(newMatch?.group_id)
  // A league result without a stored game needs both sides among the competitors of the Elo group.
  // If `eloMatch` finds no group for the league, `group` is undefined and the request is refused.
  if (league_id && !game && !sides.every(id => group?.competitors.includes(id))) failOnErrors(otherSides)

  const result = save()
  // The game is stored and linked before the next two calls, so both get a result that already has
  // its `game_id`.
  if (newMatch) result.game_id = games.add({ ...newMatch, id: undefined }).id
  requestConfirmation(result, call)
  updateCompetition(result, call)
  return result
}

/** Fails if the competition no longer allows deleting the result, or changing its winner. */
function checkMatch({ game_id }: ResultRow, rule: 'check' | 'checkWinner') {
  const game = games.get(game_id)
  if (game) competitionFor(game)[rule]?.(game)
}

/** Deletes a result, so that its match is open again. In an Elo league, the match is deleted too. */
function deleteResult(result: ResultRow, call: Call) {
  // This check comes first, so a refusal leaves rating, requests and row untouched.
  // `updateCompetition` runs after the removal, when the table no longer has the result.
  checkMatch(result, 'check')
  revertRating(result)
  removeConfirmationRequests(result)
  results.remove(result.id)
  updateCompetition(result, call)
  if (result.league_id && result.game_id) games.remove(result.game_id)
}

function verify(result: ResultRow, call: Call) {
  if (result.verified_at) fail(409, { hr: 'Rezultat je već potvrđen.', en: 'This result is confirmed.' })
  // Finds the caller's side if it still has to confirm. It is -1 for a manager who doesn't play,
  // and for a player whose side has confirmed already.
  const side = result.sides.findIndex((id, i) => !result.confirmed[i] && isPlayerIn({ sides: [id] }, call))
  if (side < 0 && !manages(result, call)) fail(403, { hr: 'Rezultat potvrđuje druga strana.', en: 'The other side confirms the result.' })
  confirmResult(result, call)
  // A player on side 0 causes a notice to side 1 only. With -1, when a manager confirms, both
  // sides get one.
  for (const other of [0, 1] as const) if (other !== side) notifySide('ResultVerified', other, result, call)
}

function dispute(result: ResultRow, call: Call) {
  if (result.verified_at) fail(409, { hr: 'Rezultat je već potvrđen.', en: 'This result is confirmed.' })
  // Unlike in `verify`, managing the match isn't enough here: the caller has to play in it.
  if (!isPlayerIn(result, call)) fail(403, 'nematePravoNaOvuRadnju')
  for (const side of [0, 1] as const) if (!isPlayerIn({ sides: [result.sides[side]!] }, call)) notifySide('ResultDisputed', side, result, call)
  deleteResult(result, call)
}

export const resultResource: Resource<ResultRow> = resource<ResultRow>({
  paths: ['result'],
  table: results,
  // Visitors can open a single result by its id, but can't list results.
  visitors: call => call.method === 'GET' && 'id' in call.path,
  show(result, call) {
    // The same list goes out as `players` and as `teams`. Its `pivot.verified` comes from
    // `confirmed` at the index of the side.
    const sides = result.sides.map((id, side) => ({ ...show(teamResource, teams.need(id), call.forInclude('players')), pivot: { verified: result.confirmed[side] } }))
    return {
      id: result.id,
      players: sides,
      teams: sides,
      sets: result.sets,
      tie_break: result.tie_break,
      winner: winnerOf(result) ?? 0,
      points: result.points,
      verified: result.verified_at ? 1 : null,
      verified_at: result.verified_at,
      non_member: hasNonMember(result),
      comment_count: commentsOf(result).length,
      created_at: result.created_at,
      date: dayOf(result.created_at),
      played_at: result.created_at,
      club_id: result.club_id,
      surface: surfaces.get(result.surface_id) ?? null,
      game_id: result.game_id,
      league_id: result.league_id,
      live: result.live,
      live_data: result.live_data,
      result: result.live === 1 ? null : 1,
    }
  },
  everyClub: true,
  filter: {
    // The number may be the id of a side or of a single player, so a player's doubles are found
    // too.
    player: value => result => hasSide(result, Number(value)) || playerIdsOf(result.sides).includes(Number(value)),
    // Unlike `players`, this filter leaves out live results.
    team: value => result => result.live !== 1 && hasBoth(value)(result),
    players: hasBoth,
  },
  sort: { date: result => result.created_at },
  figures: call => (call.filters.playersStats ? [mutualFigures(idsIn(call.filters.playersStats))] : undefined),

  may: { create: (result, call) => isPlayerIn(result, call) || manages(result, call), update: mayCorrect, delete: mayCorrect },
  fields: { sets: scores, tie_break: scores },
  defaults(call) {
    const sides = idsOf(call.body.players)
    // The side of the person who enters the result counts as confirmed: a player on side 0 gives
    // [1, 0], a manager who plays on neither side gives [0, 0].
    const isMine = (side: number) => (sides[side] && isPlayerIn({ sides: [sides[side]] }, call) ? 1 : 0)
    return {
      club_id: call.clubId,
      sides,
      confirmed: [isMine(0), isMine(1)],
      sets: fiveSets([]),
      tie_break: fiveSets([]),
      points: 0,
      verified_at: null,
      created_at: playedAt(call.body.created_at),
      confirmation_requested_at: moment(),
      surface_id: idOf(call.body.surface),
      game_id: idOf(call.body.game_id),
      league_id: idOf(call.body.league_id),
      live: null,
      live_data: null,
    }
  },
  check,
  create: createResult,
  update(result, save, call) {
    // `save` changes `result` in place, so the old values must be copied first: `revertRating`
    // needs them below.
    const before = { ...result }
    // Compares the winner by the sent sets with the stored one, before anything is saved.
    // Correcting 6:4 6:3 to 6:4 6:2 keeps the winner and skips the check.
    if (winnerOf({ sets: scores(call.body, 'sets', result.sets) ?? result.sets }) !== winnerOf(result)) checkMatch(result, 'checkWinner')
    save()
    // A confirmed result has already changed ratings, so its old effect is taken back before the
    // new one is applied. An unconfirmed one has nothing to take back.
    if (before.verified_at) {
      revertRating(before)
      applyRating(result)
    }
    updateCompetition(result, call)
  },
  // The given remover stays unused because `deleteResult` removes the row itself, between the
  // steps that depend on it.
  delete: (result, _remove, call) => deleteResult(result, call),
  actions: { verify, dispute },
})

/**
 * Shared by the resource and the realtime event, so a comment has the same form whether it is
 * loaded or pushed.
 */
const showComment = ({ id, message, user_id, created_at }: CommentRow) => ({
  id,
  message,
  player: person(user_id),
  player_id: user_id,
  created_at,
})

resource<CommentRow>({
  paths: ['result/:result_id/comment'],
  table: resultComments,
  visitors: call => call.method === 'GET',
  show: showComment,
  everyClub: true,
  unpaged: true,
  order: 'created_at,id',
  may: { create: signedInUsers },
  fields: { message: text },
  required: ['message'],
  defaults: call => ({ result_id: 0, user_id: call.me.id, message: '', created_at: moment() }),
  // A new comment goes out twice: whole to those who follow the result's channel, and cut to 100
  // characters as a notification to the players of both sides.
  create(save, call) {
    const comment = save()
    const result = results.need(comment.result_id)
    publish(`result.${result.id}`, 'ResultCommentAdded', { comment: showComment(comment) })
    notify('NewResultComment', playerIdsOf(result.sides), {
      message: `${displayName(call.me)}: ${comment.message.slice(0, 100)}`,
      link: `/result/${result.id}`,
      from: call.me.id,
    })
    return comment
  },
})
