/*
 * Holds the leagues and their groups, and fills both tables with one example league. A group
 * points to its league by `league_id`, and a match to its group by `group_id`. The fill goes from
 * the league to its groups and then to their matches, because each step needs the id from the one
 * before. Last, it ties a booking to one of these matches, so the bookings must be filled earlier.
 */
import { day, moment, onDay } from '../clock'
import { Table, type Row } from '../engine/table'
import { openThread } from '../threads'
import { account, memberIds } from './accounts'
import { bookings } from './bookings'
import { games } from './games'

export interface LeagueRow extends Row {
  club_id: number
  name: string
  classification: 'pyramid' | 'elo'
  type: 'private' | 'open'
  is_doubles: boolean
  status: string
  players_in_groups: number
  rounds_of_play: number
  playing_sets: 1 | 2 | 3
  game_in_set: 4 | 6 | 8 | 10
  last_set: 'classic' | 'advantage' | 'tie7' | 'tie10'
  move_up: number
  move_down: number
  points: number | null
  points_loser: number
  points_set_winner: number
  points_match: number | null
  groups_custom_points: 0 | 1
  freeze: 0 | 1
  show_tournament: 0 | 1
  show_on_velmora: boolean
  show_in_club: boolean
  description: string
  start_date: string | null
  finish_onboarding: string | null
  application_deadline: string | null
  finish_date: string | null
  boarding_type: 0 | 1 | null
  /** Teams in order of entry. */
  competitors: number[]
  admins: number[]
  thread_id: number | null
  created_at: string
}

/**
 * Limits for moving up and down and points are stored per group as well as on the league. The
 * points may be null here, as they are in the example groups.
 */
export interface LeagueGroupRow extends Row {
  league_id: number
  name: string
  players_in_group: number
  move_up: number
  move_down: number
  points: number | null
  points_loser: number | null
  points_match: number | null
  competitors: number[]
  thread_id: number | null
}

export const leagues = new Table<LeagueRow>()
export const leagueGroups = new Table<LeagueGroupRow>()

/** A league that has just begun: nothing is played yet, and one match has its court. */
export function fillLeagues() {
  const groups = [[account.member, 28, 33, 34, 37], memberIds.slice(23, 28)]
  // A new list, first group before second, so a later change to a group's players doesn't reach
  // the league's competitors.
  const competitors = groups.flat()
  const league = leagues.add({
    club_id: 1,
    name: 'Zimska liga',
    classification: 'pyramid',
    type: 'open',
    is_doubles: false,
    status: '4',
    players_in_groups: 5,
    rounds_of_play: 1,
    playing_sets: 2,
    game_in_set: 6,
    last_set: 'tie10',
    move_up: 1,
    move_down: 1,
    points: 3,
    points_loser: 1,
    points_set_winner: 0,
    points_match: 0,
    groups_custom_points: 0,
    freeze: 0,
    show_tournament: 1,
    show_on_velmora: true,
    show_in_club: true,
    description: '',
    start_date: day(-2),
    finish_onboarding: day(-5),
    application_deadline: null,
    finish_date: day(60),
    boarding_type: null,
    competitors,
    admins: [account.organiser],
    thread_id: openThread('Zimska liga', [account.organiser, ...competitors]).id,
    created_at: moment(onDay(-20)),
  })
  for (const [i, players] of groups.entries()) {
    const group = leagueGroups.add({
      league_id: league.id,
      name: `Grupa ${i + 1}`,
      players_in_group: 5,
      move_up: 1,
      move_down: 1,
      points: null,
      points_loser: null,
      points_match: null,
      competitors: players,
      thread_id: openThread(`Grupa ${i + 1}`, [account.organiser, ...players]).id,
    })
    for (const [place, first] of players.entries()) {
      // Pairing each player only with those after them gives every pair once: five players make 4
      // + 3 + 2 + 1 = 10 matches per group. The player listed earlier is the first side.
      for (const second of players.slice(place + 1)) games.add({ group_id: group.id, round_id: null, sides: [first, second], is_surrendered: null, created_at: moment(onDay(-2)) })
    }
  }
  // The joined ids match only in this order, the member first and 33 second. Past bookings are
  // passed over, and without a coming one no match gets a court.
  const booked = bookings.first(({ sides, from }) => sides.join() === `${account.member},33` && from > moment())
  // The match exists by now: both players are in the first group, with the member listed before
  // 33, so the loop above has made this pair in the same order.
  if (booked) booked.game_id = games.first(({ sides }) => sides.join() === booked.sides.join())!.id
}
