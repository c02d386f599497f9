import { roundReached, stageOf } from './competition'
import { winningSide } from './result'
import type { Game, SeededTeam } from '@/models/Game'
import type { Entrant, Tournament } from '@/models/Tournament'

export const bracketSizes = [4, 8, 16, 32, 64, 128, 256]

/** The strengths to choose from for a tournament: the ranking points for its winner. */
export const strengths = [
  { value: 1000, label: 'atpMasters1000' },
  { value: 500, label: 'atp500' },
  { value: 250, label: 'atp250' },
  { value: 125, label: 'challenger125' },
]

const places = ['pobjednik', 'Finale', 'Polufinale', 'etvrtfinale', 'Osmina finala', 'esnaestfinale', '1/32', '1/64']

const points: Record<number, number[]> = {
  1000: [1000, 600, 360, 180, 90, 45, 25, 10],
  500: [500, 300, 180, 90, 45, 20, 10, 5],
  250: [250, 150, 90, 45, 20, 10, 5, 2],
  125: [125, 75, 45, 25, 10, 5, 2, 1],
}

/** The ranking points for each place in a tournament of this strength. */
export const pointsTable = (strength: number) => places.map((place, i) => ({ place, points: points[strength]?.[i] ?? 0 }))

/** The path of the tournament's page for its current stage. */
export const cupPage = ({ id, status, access_level }: Pick<Tournament, 'id' | 'status' | 'access_level'>) => `/cup/${id}${stageOf({ status, type: access_level }).page}`

/** Whether an open tournament has as many entries as places in its bracket. */
export const isFull = ({ access_level, number_of_players, players_count }: Pick<Tournament, 'access_level' | 'number_of_players' | 'players_count'>) =>
  access_level === 'open' && number_of_players > 0 && players_count >= number_of_players

const lateRounds: Record<number, string> = { 1: 'Finale', 2: 'Polufinale', 4: 'Četvrtina finala', 8: 'Osmina finala', 16: 'Šesnaestina finala' }
const earlyRounds = ['Prvo kolo', 'Drugo kolo', 'Treće kolo']

/** The message key for the name of a round. `round` starts at 0. */
export function roundName(round: number, rounds: number) {
  return lateRounds[2 ** (rounds - 1 - round)] ?? earlyRounds[round] ?? ''
}

const listedRounds = ['Finale', 'Polufinale', 'Četvrtina finala', 'Osmina finala', 'Šesnaestina finala', '1/32 finala', '1/64 finala']

/** The rounds to choose from, starting with the final. */
export const roundChoices = (rounds: number) => listedRounds.slice(0, rounds).map((label, i) => ({ label, round: rounds - 1 - i }))

/** The message key for a competitor's final place, such as "pobjednik" or "1/32 finala"; "Prvo kolo" after losing the first match. */
export function placeLabel(status: string | null) {
  const place = status ? roundReached(status) : 'Prvo kolo'
  return place.startsWith('1/') ? `${place} finala` : place
}

/**
 * Whether a competitor of a finished tournament was a reserve, without a place in the bracket. Reserves are last in the
 * list and get no points.
 */
export function isReserve({ players = [], number_of_players, cup_scoring }: Pick<Tournament, 'players' | 'number_of_players' | 'cup_scoring'>, team: Entrant) {
  const { final_status, final_score } = team.pivot
  if (final_status || final_score !== null) return false
  return Boolean(cup_scoring) || players.indexOf(team) >= number_of_players
}

/** Finds a side of the result among the sides of the match. Their order may differ. */
const sideOf = ({ players }: Pick<Game, 'players'>, side: SeededTeam | undefined) => players.find(({ id }) => id === side?.id)

/** The winner of a match that was played or given up; undefined: the match is open or cancelled. */
export function winnerIn(game: Pick<Game, 'players' | 'result' | 'is_surrendered' | 'live'>): SeededTeam | undefined {
  if (game.result) return game.live === 1 ? undefined : sideOf(game, winningSide(game.result))
  if (game.is_surrendered === 1) return game.players[1]
  if (game.is_surrendered === 2) return game.players[0]
}

/** The losers of a round's played matches. */
export const losersOf = (games: readonly Game[]) => games.flatMap(game => {
  const winner = game.result && game.players.length === 2 && winnerIn(game)
  return winner ? game.players.filter(({ id }) => id !== winner.id) : []
})
