import { hoursFromNow, moment } from './clock'
import type { Call } from './engine/call'
import { notify } from './notify'
import { movePoints, pointsFor } from './ratings'
import { displayName, playerIdsOf, users } from './tables/accounts'
import { games, type GameRow } from './tables/games'
import { notifications, typeOf } from './tables/notifications'
import { results, type ResultRow } from './tables/results'

/** The differences between the matches of leagues and those of tournaments. */
export interface CompetitionRules {
  type: 'App\\Models\\League\\Group' | 'App\\Models\\TournamentRound'
  isDoubles: (game: GameRow) => boolean
  manages: (game: GameRow, call: Call) => boolean
  /** `{ league_id }` or `{ tournament_id }`, as bookings return it. */
  reference: (game: GameRow) => object
  /** Fails if the result or the sides can no longer be changed, or if the new sides aren't allowed. */
  check?: (game: GameRow, sides?: number[]) => void
  /** Fails if a correction of the result can't change the winner. */
  checkWinner?: (game: GameRow) => void
  /** Further data about a side, such as its seed. */
  sideDetails?: (game: GameRow, side: number) => object
  /** Called after a change of the match: its result, confirmation, surrender code or sides. */
  onChange?: (game: GameRow, call?: Call) => void
}

const competitions: Partial<Record<'group' | 'round', CompetitionRules>> = {}

/** Registers the rules of leagues ("group") or tournaments ("round"). */
export const registerCompetition = (owner: 'group' | 'round', rules: CompetitionRules) => {
  competitions[owner] = rules
}

export const competitionFor = (game: GameRow) => competitions[game.round_id === null ? 'group' : 'round']!

export const isPlayerIn = ({ sides }: { sides: number[] }, call: Call) => playerIdsOf(sides).some(id => call.isMe(id))
export const managesMatch = (game: GameRow | undefined, call: Call) => game !== undefined && competitionFor(game).manages(game, call)

export const hasNonMember = ({ sides, club_id }: Pick<ResultRow, 'sides' | 'club_id'>) =>
  playerIdsOf(sides).some(id => users.get(id)?.club_status[club_id]?.type !== 'member')

/** Lets the competition react to a changed match. A tournament fills its next round, for example. */
export function updateCompetition(result: Pick<ResultRow, 'game_id'>, call?: Call) {
  const game = games.get(result.game_id)
  if (game) competitionFor(game).onChange?.(game, call)
}

/** Calculates the rating points of a confirmed result and changes the ratings. */
export function applyRating(result: ResultRow) {
  result.points = hasNonMember(result) ? 0 : pointsFor(result)
  movePoints(result, 1)
}

/** Confirms a result. Only confirmed results count in ratings, statistics and standings. */
export function confirmResult(result: ResultRow, call?: Call) {
  Object.assign(result, { verified_at: moment(), confirmed: [1, 1] })
  applyRating(result)
  updateCompetition(result, call)
}

/** Confirms results that a side hasn't confirmed or disputed within a day. */
export function confirmOverdue() {
  const dayAgo = moment(hoursFromNow(-24))
  for (const result of results.rows) {
    const isOverdue = !result.verified_at
      && result.live !== 1
      && result.confirmation_requested_at < dayAgo
      && !hasNonMember(result)
    if (isOverdue) confirmResult(result)
  }
}

/** Reverts the rating changes of a confirmed result. */
export function revertRating(result: ResultRow) {
  if (result.verified_at !== null) movePoints(result, -1)
}

/** Asks the sides that haven't confirmed the result to do so. */
export function requestConfirmation(result: ResultRow, call: Call) {
  result.confirmation_requested_at = moment()
  for (const side of [0, 1] as const) if (!result.confirmed[side]) notifySide('RequestResultVerificationNotification', side, result, call)
}

/** Removes the requests to confirm a deleted result. */
export const removeConfirmationRequests = ({ id }: ResultRow) => notifications
  .where(({ type, link }) => type === typeOf('RequestResultVerificationNotification') && link === `/result/${id}`)
  .forEach(request => notifications.remove(request.id))

export function notifySide(name: 'RequestResultVerificationNotification' | 'ResultVerified' | 'ResultDisputed', side: 0 | 1, result: ResultRow, call: Call) {
  const score = result.sets.filter(([a, b]) => a !== b).map(set => set.join(':')).join(' ')
  const by = displayName(call.me)
  const messages = {
    RequestResultVerificationNotification: { hr: `${by} traži potvrdu rezultata ${score}`, en: `${by} asks you to confirm the result ${score}` },
    ResultVerified: { hr: `${by} je potvrdio/la rezultat ${score}`, en: `${by} confirmed the result ${score}` },
    ResultDisputed: { hr: `${by} osporava rezultat ${score}`, en: `${by} disputes the result ${score}` },
  }
  notify(name, playerIdsOf([result.sides[side]!]), {
    message: messages[name],
    link: name === 'ResultDisputed' ? '/result' : `/result/${result.id}`,
    from: call.me.id,
  })
}
