import { anyOf, calls, contains, fail, holds, idsOf, resource, show, showAll, type Call, type Resource } from '../engine'
import { person } from '../people'
import { teams } from '../world/accounts'
import { bookings } from '../world/bookings'
import { clubs } from '../world/clubs'
import { courts } from '../world/courts'
import { games, leagueGroups, leagues, type GameRow, type LeagueGroupRow, type LeagueRow } from '../world/leagues'
import { teamResource } from './teams'

const leagueUnder = (game: GameRow) => leagues.need(leagueGroups.need(game.group_id).league_id)
const playersIn = (ids: number[]) => ids.flatMap(id => teams.get(id)?.players ?? [])
const showTeams = (ids: number[], call: Call) => ids.map(id => show(teamResource, teams.need(id), call))

export const manages = (league: LeagueRow, call: Call) => league.admins.some(id => call.isMe(id)) || call.isAdministrator(league.club_id)
export const mayBookFor = (game: GameRow, call: Call) => playersIn(game.sides).some(id => call.isMe(id)) || manages(leagueUnder(game), call)

const bookingFor = (game: GameRow) => bookings.rows.findLast(booking => booking.game_id === game.id && !booking.deleted_at)

/** What a booking tells of the match played in it. */
export function matchOf(gameId: number | null, call: Call) {
  const game = games.get(gameId)
  const booking = game && bookingFor(game)
  return game ? { id: game.id, players: showTeams(game.sides, call), reservation: booking ? { id: booking.id, from: booking.from, to: booking.to } : null } : null
}

export function competitionOf(gameId: number | null) {
  const game = games.get(gameId)
  return game ? { type: 'App\\Models\\League\\Group', object: { league_id: leagueUnder(game).id } } : null
}

const gameResource = resource<GameRow>({
  paths: ['game'],
  table: games,
  everyClub: true,
  show(game, call) {
    const booking = bookingFor(game)
    const court = courts.get(booking?.court_id)
    return {
      id: game.id,
      players: showTeams(game.sides, call),
      is_doubles: leagueUnder(game).is_doubles,
      is_surrendered: null,
      reservation: booking ? { id: booking.id, from: booking.from, court: court ? { id: court.id, name: court.name } : null } : null,
      result: null,
      live: null,
      winner: null,
      played_at: null,
      date: null,
      type_type: 'App\\Models\\League\\Group',
    }
  },
})

function changeSides(call: Call, sidesOf: (game: GameRow) => number[]) {
  const game = games.need(call.id('game_id'))
  if (!manages(leagueUnder(game), call)) fail(403, 'Not allowed')
  const sides = sidesOf(game)
  if (sides.length > 2 || sides.some(id => !teams.get(id))) fail(422, 'A match has two sides', { players: ['A match has two sides'] })
  game.sides = sides
  return show(gameResource, game, call)
}

calls({
  'POST v2/game/:game_id/user': call => changeSides(call, () => idsOf(call.body.players)),
  'DELETE v2/game/:game_id/user/:id': call => changeSides(call, game => game.sides.filter(id => id !== call.id())),
})

const thread = ({ thread_id }: { thread_id: number | null }) => (thread_id ? { id: thread_id } : null)
const groupsOf = (league: LeagueRow) => leagueGroups.where(group => group.league_id === league.id)
const gamesOf = (group: LeagueGroupRow) => games.where(game => game.group_id === group.id)

const untouched = { matches: { total: 0 }, sets: { wins: 0, losses: 0 }, points: { wins: 0, losses: 0 } }

const groupResource: Resource<LeagueGroupRow> = resource<LeagueGroupRow>({
  paths: ['league_group'],
  table: leagueGroups,
  everyClub: true,
  show: ({ id, name, players_in_group, move_up, move_down, points, points_loser, points_match, competitors }, call) => ({
    id, name, players_in_group, move_up, move_down, points, points_loser, points_match,
    players: showTeams(competitors, call).map(team => ({ ...team, pivot: { score: 0, freeze: null } })),
    stats: Object.fromEntries(competitors.map(team => [team, untouched])),
  }),
  include: { games: (group, call) => showAll(gameResource, gamesOf(group), call), thread },
})

resource<LeagueRow>({
  paths: ['league'],
  table: leagues,
  everyClub: true,
  show: league => ({
    ...league,
    competitors: undefined,
    admins: undefined,
    thread_id: undefined,
    number_of_groups: groupsOf(league).length,
  }),
  include: {
    players: ({ id, competitors }, call) => showTeams(competitors, call).map((team, i) => ({
      ...team,
      pivot: { league_id: id, user_id: competitors[i], admin: 0, player: 1, rank: i + 1, score: 0 },
    })),
    admins: league => league.admins.map(person),
    groups: (league, call) => showAll(groupResource, groupsOf(league), call),
    thread,
    parent: () => null,
    child: () => null,
    documents: () => [],
    club: ({ club_id }) => {
      const { id, name, city } = clubs.need(club_id)
      return { id, name, city }
    },
  },
  filter: {
    status: anyOf(league => league.status),
    name: contains(league => league.name),
    player: value => league => playersIn(league.competitors).includes(Number(value)),
    show_on_velmora: holds(league => league.show_on_velmora),
  },
})
