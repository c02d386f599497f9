import { hoursFromNow, moment } from './clock'
import type { Call } from './engine/call'
import { notify } from './notify'
import { movePoints, pointsFor } from './ratings'
import { displayName, teams, users } from './tables/accounts'
import { games, type GameRow } from './tables/games'
import { notifications, typeOf } from './tables/notifications'
import { results, type ResultRow } from './tables/results'

/** What a kind of competition says of its matches. */
export interface Competition {
  type: 'App\\Models\\League\\Group' | 'App\\Models\\TournamentRound'
  isDoubles: (game: GameRow) => boolean
  manages: (game: GameRow, call: Call) => boolean
  /** How bookings name it. */
  reference: (game: GameRow) => object
  /** Refuses a change that comes too late, or new sides that can't be. */
  check?: (game: GameRow, sides?: number[]) => void
  /** What it says of a side, such as its seed. */
  sideDetails?: (game: GameRow, side: number) => object
  /** After a result, its confirmation or end, a surrender code or other sides were saved. */
  onChange?: (game: GameRow, call?: Call) => void
}

const competitions: Partial<Record<'group' | 'round', Competition>> = {}

/** Each kind of competition tells once how its matches go. */
export const registerCompetition = (owner: 'group' | 'round', competition: Competition) => void (competitions[owner] = competition)

export const competitionFor = (game: GameRow) => competitions[game.round_id === null ? 'group' : 'round']!

export const playersIn = (sides: number[]) => sides.flatMap(id => teams.get(id)?.players ?? [])
export const isPlayerIn = ({ sides }: { sides: number[] }, call: Call) => playersIn(sides).some(id => call.isMe(id))
export const managesMatch = (game: GameRow | undefined, call: Call) => game !== undefined && competitionFor(game).manages(game, call)

/** One of the sides belongs to somebody who is no member of the club. */
export const hasNonMember = ({ sides, club_id }: Pick<ResultRow, 'sides' | 'club_id'>) =>
  playersIn(sides).some(id => users.get(id)?.club_status[club_id]?.type !== 'member')

/** Tells the competition that its match has changed. */
export function updateCompetition(result: Pick<ResultRow, 'game_id'>, call?: Call) {
  const game = games.get(result.game_id)
  if (game) competitionFor(game).onChange?.(game, call)
}

/** Works out the rating points of a confirmed result and moves them. */
export function applyRating(result: ResultRow) {
  result.points = hasNonMember(result) ? 0 : pointsFor(result)
  movePoints(result, 1)
}

/** From now on it counts: in ratings, figures and standings. */
export function confirmResult(result: ResultRow, call?: Call) {
  Object.assign(result, { verified_at: moment(), confirmed: [1, 1] })
  applyRating(result)
  updateCompetition(result, call)
}

/** A side that doesn't answer within a day agrees. */
export function confirmOverdue() {
  const dayAgo = moment(hoursFromNow(-24))
  for (const result of results.rows) {
    if (!result.verified_at && result.live !== 1 && result.confirmation_requested_at < dayAgo && !hasNonMember(result)) confirmResult(result)
  }
}

/** Takes back what a confirmed result did to the ratings. */
export const revertRating = (result: ResultRow) => result.verified_at !== null && movePoints(result, -1)

/** Whoever hasn't confirmed a result yet is asked to. */
export function requestConfirmation(result: ResultRow, call: Call) {
  result.confirmation_requested_at = moment()
  for (const side of [0, 1] as const) if (!result.confirmed[side]) notifySide('RequestResultVerificationNotification', side, result, call)
}

/** Nobody is asked about a result that is gone. */
export const removeConfirmationRequests = ({ id }: ResultRow) => notifications
  .where(({ type, link }) => type === typeOf('RequestResultVerificationNotification') && link === `/result/${id}`)
  .forEach(question => notifications.remove(question.id))

export function notifySide(name: 'RequestResultVerificationNotification' | 'ResultVerified' | 'ResultDisputed', side: 0 | 1, result: ResultRow, call: Call) {
  const score = result.sets.filter(([a, b]) => a !== b).map(set => set.join(':')).join(' ')
  const by = displayName(call.me)
  const messages = {
    RequestResultVerificationNotification: { hr: `${by} traži potvrdu rezultata ${score}`, en: `${by} asks you to confirm the result ${score}` },
    ResultVerified: { hr: `${by} je potvrdio/la rezultat ${score}`, en: `${by} confirmed the result ${score}` },
    ResultDisputed: { hr: `${by} osporava rezultat ${score}`, en: `${by} disputes the result ${score}` },
  }
  notify(name, playersIn([result.sides[side]!]).filter(id => !call.isMe(id)), {
    message: messages[name],
    link: name === 'ResultDisputed' ? '/result' : `/result/${result.id}`,
    from: call.me.id,
  })
}
