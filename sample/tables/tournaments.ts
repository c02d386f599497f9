import { moment } from '../clock'
import { Table, type Row } from '../engine/table'
import { account } from './accounts'

export interface TournamentRow extends Row {
  club_id: number
  name: string
  status: '0' | '1' | '2' | '3' | '4' | '5'
  access_level: 'private' | 'open'
  is_doubles: boolean
  /** The size of the draw; 0: not chosen yet. */
  number_of_players: number
  boarding_type: 0 | 1 | null
  application_deadline: string | null
  active_from: string | null
  active_to: string | null
  price: number | null
  online_payment: 0 | 1
  playing_sets: number | null
  game_in_set: number | null
  last_set: string
  description: string
  /** The winner's points. */
  cup_scoring: number | null
  show_on_velmora: boolean
  show_in_club: boolean
  /** The finished league from which the players were imported. */
  league_id: number | null
  winner: { description: string; image: string | null } | null
  /** Team ids in order of entry. Those after `number_of_players` are on the waiting list. */
  competitors: number[]
  /** Seeds by team id. */
  seeds: Record<number, number>
  admins: number[]
  thread_id: number | null
  created_at: string
}

export interface TournamentRoundRow extends Row {
  tournament_id: number
}

/** A competitor's final result and points. Stays when the tournament is deleted. */
export interface TournamentScoreRow extends Row {
  tournament_id: number
  team_id: number
  club_id: number
  /** "*": won the tournament; "3/5": lost in the third of five rounds; null: lost in the first. */
  final_status: string | null
  final_score: number | null
  ended: string
}

export const tournaments = new Table<TournamentRow>()
/** The rounds of a tournament are in order, the final last. */
export const tournamentRounds = new Table<TournamentRoundRow>()
export const tournamentScores = new Table<TournamentScoreRow>()

export const plainTournament = (): Omit<TournamentRow, 'id' | 'name'> => ({
  club_id: 1,
  status: '0',
  access_level: 'private',
  is_doubles: false,
  number_of_players: 0,
  boarding_type: null,
  application_deadline: null,
  active_from: null,
  active_to: null,
  price: null,
  online_payment: 0,
  playing_sets: 2,
  game_in_set: 6,
  last_set: 'tie10',
  description: '',
  cup_scoring: null,
  show_on_velmora: true,
  show_in_club: true,
  league_id: null,
  winner: null,
  competitors: [],
  seeds: {},
  admins: [account.admin],
  thread_id: null,
  created_at: moment(),
})
