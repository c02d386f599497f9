import { cancelBookings, setSides } from './booking'
import { day } from './clock'
import type { Call } from './engine/call'
import { fail } from './engine/failure'
import { winnerOf } from './score'
import { setThreadMembers } from './threads'
import { teams } from './tables/accounts'
import { bookings } from './tables/bookings'
import { games, gamesOfRound, type GameRow } from './tables/games'
import { resultOf } from './tables/results'
import { tournamentRounds, tournaments, tournamentScores, type TournamentRow } from './tables/tournaments'

export const roundsOf = ({ id }: TournamentRow) => tournamentRounds.where(round => round.tournament_id === id)
const bracketOf = (tournament: TournamentRow) => roundsOf(tournament).map(({ id }) => gamesOfRound(id))
export const tournamentOf = (game: GameRow) => tournaments.need(tournamentRounds.need(game.round_id!).tournament_id)

/** The winner of a match. If it has a result, a surrender is ignored. */
function winnerIn(game: GameRow): number | undefined {
  const result = resultOf(game.id)
  if (result) return result.live === 1 ? undefined : result.sides[winnerOf(result) ?? 2]
  if (game.is_surrendered === 1) return game.sides[1]
  if (game.is_surrendered === 2) return game.sides[0]
}

const isDecided = (game: GameRow) => resultOf(game.id) !== undefined || game.is_surrendered === 1 || game.is_surrendered === 2

/** The winner's next match, and whether they are its upper side. */
function nextAfter(game: GameRow) {
  const rounds = roundsOf(tournamentOf(game))
  const index = gamesOfRound(game.round_id!).findIndex(({ id }) => id === game.id)
  const next = rounds[rounds.findIndex(({ id }) => id === game.round_id) + 1]
  return { next: next && gamesOfRound(next.id)[Math.floor(index / 2)], isUpper: index % 2 === 0 }
}

/** Fails if the match can't be changed: the next match is decided, or the tournament has ended. */
export function checkMatch(game: GameRow, sides?: number[]) {
  if (tournamentOf(game).status === '5') fail(409, 'turnirJeZavren')
  const { next } = nextAfter(game)
  if (next && isDecided(next)) fail(409, 'sljedeiMeJeVeOdluen')
  if (!sides) return
  if (resultOf(game.id)) fail(409, { hr: 'Rezultat ovog meča već je upisan.', en: 'This match has its result.' })
  const placed = gamesOfRound(game.round_id!).flatMap(other => (other.id === game.id ? [] : other.sides))
  if (sides.some(id => placed.includes(id))) fail(409, 'natjecateljVeIgraDrugiMeOvogKola')
}

/** Fails if a correction can't change the winner. In a finished tournament, only the final can get another winner. */
export function checkWinner(game: GameRow) {
  if (nextAfter(game).next) checkMatch(game)
}

/** Puts the winner into the next match. After a correction, replaces the previous winner there. */
export function advance(game: GameRow) {
  addCompetitors(tournamentOf(game), game.sides)
  const winner = winnerIn(game) ?? null
  const previous = game.advanced_team ?? null
  const { next, isUpper } = nextAfter(game)
  if (!next || winner === previous || isDecided(next)) return
  const others = next.sides.filter(id => id !== previous)
  if (winner === null) setSides(next, others)
  else setSides(next, [...new Set(isUpper ? [winner, ...others.slice(-1)] : [...others.slice(0, 1), winner])])
  game.advanced_team = winner
}

export const forPairsOnly = { hr: 'Ovaj turnir igraju parovi.', en: 'This tournament is played in pairs.' }

/** Adds competitors to a tournament and its conversation. */
export function addCompetitors(tournament: TournamentRow, ids: number[]) {
  if (ids.every(id => tournament.competitors.includes(id))) return
  tournament.competitors = [...new Set([...tournament.competitors, ...ids])]
  updateThread(tournament)
}

export function updateThread({ thread_id, competitors, admins }: TournamentRow) {
  setThreadMembers(thread_id, [...competitors.flatMap(id => teams.get(id)?.players ?? []), ...admins])
}

export function checkUndecided(tournament: TournamentRow) {
  if (tournament.status === '5') fail(409, 'turnirJeZavren')
  if (bracketOf(tournament).flat().some(isDecided)) fail(409, 'drijebSeVieNeMoeMijenjatiNekiSuMeeviVeOdlueni')
}

/** Removes all matches. Cancels courts that were booked for matches without known players. */
export function clearBracket(tournament: TournamentRow, call?: Call) {
  const matches = new Set(bracketOf(tournament).flat().map(({ id }) => id))
  if (call) cancelBookings(bookings.where(({ game_id, deleted_at, sides }) => !deleted_at && !sides.length && matches.has(game_id!)), call)
  for (const round of roundsOf(tournament)) {
    for (const { id } of gamesOfRound(round.id)) games.remove(id)
    tournamentRounds.remove(round.id)
  }
}

/** Creates empty matches for all rounds, the final last. */
export function buildBracket(tournament: TournamentRow, call?: Call) {
  clearBracket(tournament, call)
  for (let matches = tournament.number_of_players / 2; matches >= 1; matches /= 2) {
    const round = tournamentRounds.add({ tournament_id: tournament.id })
    for (let i = 0; i < matches; i++) {
      games.add({ group_id: null, round_id: round.id, sides: [], is_surrendered: null, created_at: tournament.created_at })
    }
  }
}

/** The ranks in the order of the draw. The first two can’t meet before the final, the first four not before the semi-finals. */
function ranksByPosition(size: number) {
  let ranks = [1]
  while (ranks.length < size) {
    const sum = 2 * ranks.length + 1
    ranks = ranks.flatMap((rank, i) => (i % 2 ? [sum - rank, rank] : [rank, sum - rank]))
  }
  return ranks
}

/** Draws the first round, with competitors in order of rank. The best have no opponent if there are fewer competitors than positions. */
export function draw(tournament: TournamentRow, rank: (competitors: number[]) => number[], call?: Call) {
  checkUndecided(tournament)
  const size = tournament.number_of_players
  if (!size) fail(422, { hr: 'Broj natjecatelja još nije odabran.', en: 'The number of competitors isn’t chosen yet.' })
  if (2 ** roundsOf(tournament).length !== size) buildBracket(tournament, call)
  const ranked = rank(tournament.competitors.slice(0, size))
  const byPosition = ranksByPosition(size).map(rank => ranked[rank - 1])
  for (const [round, matches] of bracketOf(tournament).entries()) {
    for (const [i, game] of matches.entries()) {
      game.is_surrendered = null
      game.advanced_team = null
      setSides(game, round ? [] : byPosition.slice(2 * i, 2 * i + 2).filter(id => id !== undefined))
    }
  }
}

/** Points of the winner, the finalist, the semi-finalists and so on, by the tournament's `cup_scoring`. */
const pointsByStrength: Record<number, number[]> = {
  1000: [1000, 600, 360, 180, 90, 45, 25, 10],
  500: [500, 300, 180, 90, 45, 20, 10, 5],
  250: [250, 150, 90, 45, 20, 10, 5, 2],
  125: [125, 75, 45, 25, 10, 5, 2, 1],
}

/**
 * Saves how far each competitor of a finished tournament has come, with their points. The end is today or the planned
 * last day, whichever is earlier.
 */
export function saveScores(tournament: TournamentRow) {
  if (tournament.status !== '5') return
  const bracket = bracketOf(tournament)
  const final = bracket.at(-1)?.[0]
  const winner = final && winnerIn(final)
  const previousScores = tournamentScores.where(score => score.tournament_id === tournament.id)
  const [ended = day()] = [day(), tournament.active_to, previousScores[0]?.ended].flatMap(date => date ?? []).sort()
  for (const { id } of previousScores) tournamentScores.remove(id)
  for (const team_id of tournament.competitors) {
    const reached = bracket.findLastIndex(matches => matches.some(({ sides }) => sides.includes(team_id))) + 1
    if (!reached) continue
    /** 0: winner, 1: finalist, 2: semi-finalist. */
    const level = team_id === winner ? 0 : bracket.length - reached + 1
    const points = tournament.cup_scoring ? pointsByStrength[tournament.cup_scoring]![level] ?? 0 : null
    tournamentScores.add({
      tournament_id: tournament.id,
      team_id,
      club_id: tournament.club_id,
      final_status: team_id === winner ? '*' : reached > 1 ? `${reached}/${bracket.length}` : null,
      final_score: points,
      ended,
    })
  }
}

export const isInDraw = (tournament: TournamentRow, competitor: number) =>
  bracketOf(tournament).flat().some(({ sides }) => sides.includes(competitor))
