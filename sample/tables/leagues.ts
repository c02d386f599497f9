/*
 * Declares the row types for leagues and their groups, creates a Table for each and provides the
 * initial values of a league. A group points to its league by `league_id`, and a league to its
 * previous cycle by `parent_id`. Both keep their own list of competitors, so a change to one list
 * doesn't reach the other.
 */
import { moment } from '../clock'
import { Table, type Row } from '../engine/table'
import { account } from './accounts'

export interface LeagueRow extends Row {
  club_id: number
  name: string
  classification: 'pyramid' | 'elo'
  type: 'private' | 'open'
  is_doubles: boolean
  /**
   * A digit as a string: compare with '4', because 4 === '4' is false.
   */
  status: '0' | '1' | '2' | '3' | '4' | '5'
  players_in_groups: number
  rounds_of_play: number
  playing_sets: number | null
  game_in_set: number | null
  last_set: string
  move_up: number
  move_down: number
  points: number | null
  points_loser: number | null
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
  /** Team ids in order of entry. */
  competitors: number[]
  admins: number[]
  thread_id: number | null
  /** The cycle before this one. */
  parent_id: number | null
  created_at: string
}

export interface LeagueGroupRow extends Row {
  league_id: number
  order: number
  name: string
  players_in_group: number
  /**
   * The league has these settings too. With its own fields, a group can hold numbers that differ
   * from its league's.
   */
  move_up: number
  move_down: number
  points: number | null
  points_loser: number | null
  points_match: number | null
  competitors: number[]
  /** The competitors at the start of the league. */
  first_competitors: number[]
  /** Competitors who froze their status: since when, and the index in the table that they keep. */
  frozen: Record<number, { since: string; index: number }>
  /** Competitors without statistics, as if the service were still calculating them. */
  uncounted: number[]
  thread_id: number | null
}

export const leagues = new Table<LeagueRow>()
export const leagueGroups = new Table<LeagueGroupRow>()

/**
 * A function, not a constant, so that each league gets its own `competitors` and `admins` arrays
 * and the current time in `created_at`. With one shared object, adding a competitor to one league
 * would add it to the others.
 */
export const plainLeague = (): Omit<LeagueRow, 'id' | 'name'> => ({
  club_id: 1,
  classification: 'pyramid',
  type: 'private',
  is_doubles: false,
  status: '0',
  players_in_groups: 4,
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
  start_date: null,
  finish_onboarding: null,
  application_deadline: null,
  finish_date: null,
  boarding_type: null,
  competitors: [],
  admins: [account.admin],
  thread_id: null,
  parent_id: null,
  created_at: moment(),
})
