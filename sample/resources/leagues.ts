import { anyOf, contains, holds, resource, show, showAll, type Call, type Resource } from '../engine'
import { competes } from '../matches'
import { person } from '../people'
import { teams } from '../world/accounts'
import { clubs } from '../world/clubs'
import { gamesOf, type GameRow } from '../world/games'
import { leagueGroups, leagues, type LeagueGroupRow, type LeagueRow } from '../world/leagues'
import { gameResource } from './games'
import { teamResource } from './teams'

const leagueOf = (game: GameRow) => leagues.need(leagueGroups.need(game.group_id!).league_id)
const playersIn = (ids: number[]) => ids.flatMap(id => teams.get(id)?.players ?? [])
const showTeams = (ids: number[], call: Call) => ids.map(id => show(teamResource, teams.need(id), call))

export const manages = (league: LeagueRow, call: Call) => league.admins.some(id => call.isMe(id)) || call.isAdministrator(league.club_id)

competes('group', {
  type: 'App\\Models\\League\\Group',
  isDoubles: game => leagueOf(game).is_doubles,
  manages: (game, call) => manages(leagueOf(game), call),
  object: game => ({ league_id: leagueOf(game).id }),
})

const thread = ({ thread_id }: { thread_id: number | null }) => (thread_id ? { id: thread_id } : null)
const groupsOf = (league: LeagueRow) => leagueGroups.where(group => group.league_id === league.id)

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
  include: { games: (group, call) => showAll(gameResource, gamesOf(group.id), call), thread },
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
