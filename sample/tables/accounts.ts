import { moment } from '../clock'
import { Table, type Row } from '../engine/table'

/** A user's status and roles in one club. */
export interface ClubStatus {
  type: 'member' | 'applicant' | 'blocked' | null
  cashier: boolean
  admin: boolean
  message: string | null
}

export interface UserRow extends Row {
  first_name: string
  last_name: string
  email: string
  password: string
  gender: 'M' | 'F'
  birth_date: string | null
  birthyear: number
  address: string
  city: string
  phone: string | null
  hidden_fields: { hide_my_phone: boolean }
  image: string | null
  lang: string
  primary_club_id: number | null
  /** By club id. */
  club_status: Record<number, ClubStatus | undefined>
  children: number[]
  /** Connected social profiles, as "<service>:<id>". */
  profiles: string[]
  push_tokens: string[]
  /** Notification categories that the user has switched to the opposite of their default. */
  toggled_categories: string[]
  created_at: string
  /** Deleted accounts stay in the table, because old bookings and results refer to them. */
  deleted_at: string | null
}

/** A side in matches and bookings: a single user, with the user's id, or a pair. */
export interface TeamRow extends Row {
  players: number[]
  /** A pair's own name; "": its players' surnames. */
  display_name: string
  image: string | null
  primary_contact_id: number
  /** The rating in all clubs. */
  rating: number
  /** By club. */
  club_ratings: Record<number, number>
  created_at: string
  /** Deleted pairs stay in the table, because old bookings and results refer to them. */
  deleted_at: string | null
}

export interface UserMembershipRow extends Row {
  user_id: number
  membership_id: number
}

export interface WalletRow extends Row {
  club_id: number
  owner_id: number | null
  amount: number
}

export interface TrainerOfferRow extends Row {
  user_id: number
  club_id: number
  available: 0 | 1
  price: number
  court_included: 0 | 1
  description: string
  show_phone: 0 | 1
}

export const firstPair = 100_001

export const users = new Table<UserRow>()
export const teams = new Table<TeamRow>(firstPair)
export const userMemberships = new Table<UserMembershipRow>()
export const wallets = new Table<WalletRow>()
export const trainerOffers = new Table<TrainerOfferRow>()

/** Ids of the accounts for signing in. */
export const account = {
  operator: 1, support: 2, admin: 3, cashier: 4, trainer: 5, member: 6, organiser: 7, applicant: 8, blocked: 9, other: 10, newcomer: 11,
} as const

/** The user ids of all players in these teams, in their order. */
export const playerIdsOf = (teamIds: number[]) => teamIds.flatMap(id => teams.get(id)?.players ?? [])

export const displayName = ({ first_name, last_name }: UserRow) => `${first_name} ${last_name}`.trim()

export const noClubStatus: ClubStatus = { type: null, cashier: false, admin: false, message: null }

export const plainUser = (): Omit<UserRow, 'id' | 'first_name' | 'last_name' | 'email' | 'gender'> => ({
  password: 'password123',
  birth_date: null,
  birthyear: 1985,
  address: '',
  city: 'Zagreb',
  phone: null,
  hidden_fields: { hide_my_phone: false },
  image: null,
  lang: 'hr',
  primary_club_id: null,
  club_status: {},
  children: [],
  profiles: [],
  push_tokens: [],
  toggled_categories: [],
  created_at: moment(),
  deleted_at: null,
})

/** Adds the singles team that every account has, with the same id. */
export function addSinglesTeam(user: UserRow, rating = 1500) {
  const clubIds = Object.keys(user.club_status).map(Number)
  teams.add({
    id: user.id,
    players: [user.id],
    display_name: '',
    image: null,
    primary_contact_id: user.id,
    rating,
    club_ratings: Object.fromEntries(clubIds.map(clubId => [clubId, rating])),
    created_at: user.created_at,
    deleted_at: null,
  })
}
