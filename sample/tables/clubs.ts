/*
 * Declares the row types for clubs, membership types, surfaces, sports and media, and creates one
 * Table for each. Two functions return the initial values of a club and a membership type; their
 * return types leave out the fields that the new row still needs, so the compiler asks for them
 * when a complete row is built. Each call builds new objects, so rows made from the defaults don't
 * share nested values.
 */
import { Table, type Row } from '../engine/table'

export interface ClubRow extends Row {
  name: string
  logo: string | null
  subdomain: string
  email: string
  phone: string
  address: string
  city: string
  county: string
  region: string
  postal_code: string
  latitude: number
  longitude: number
  description: string
  type: 'classic' | 'tournament'
  is_active: boolean
  /**
   * Some flags of a club are 0 | 1 and others boolean. They can't be mixed in strict comparisons:
   * 1 === true is false.
   */
  validate_user: 0 | 1
  hide_personal_data: boolean
  hide_ranks: boolean
  show_competitions: boolean
  payment_accontation: 0 | 1
  payment_online: 0 | 1
  is_w2p: boolean
  weather: number
  /**
   * Starts as an empty object. A key that was never set reads as undefined, which counts as false
   * in a condition.
   */
  canceled: Record<string, boolean>
  social: { facebook: string | null; instagram: string | null; twitter: string | null } | null
  /**
   * `plainClub` copies the default pictures into a new object, so replacing one club's picture
   * leaves the defaults and the other clubs alone.
   */
  hero_images: Record<string, string>
  /**
   * The threads table reserves the ids up to 100 for these conversations. `plainClub` sets 0.
   */
  main_thread: number
  owner_id: number | null
}

export interface MembershipTypeRow extends Row {
  club_id: number
  name: string
  price: number
  description: string
  max_reservation_span: number
  is_reservation_cancelable: boolean
  reservation_cancelable: number | null
  max_reservation_per_period: boolean
  max_reservation_per_period_days: number
  has_discount: boolean
  discount_type: 1 | 2 | null
  discount_amount: number | null
  basic: 0 | 1
}

export interface SurfaceRow extends Row {
  title: string
  badge: string
}

export interface SportRow extends Row {
  name: string
}

export interface MediaRow extends Row {
  link: string | null
}

export const clubs = new Table<ClubRow>()
export const membershipTypes = new Table<MembershipTypeRow>()
export const surfaces = new Table<SurfaceRow>()
export const sports = new Table<SportRow>()
export const media = new Table<MediaRow>()

/** Default pictures of the pages, which are files of the application. */
const heroImages = {
  home: '/club-brand-image.jpg',
  classified: '/hero_classifieds.jpg',
  courts: '/hero_courts.jpg',
  clubs: '/hero_clubs.jpg',
  cup: '/cup.jpg',
  doubles: '/hero_doubles.jpg',
  liga: '/liga.jpg',
  news: '/hero_news.jpg',
  notification: '/members.jpg',
  player: '/members.jpg',
  reservation: '/members.jpg',
  result: '/hero_results.jpg',
  school: '/hero_school.jpg',
  trainer: '/hero_trainer.jpg',
  rankings: '/hero_ranks.jpg',
  schedule: '/hero_schedule.jpg',
}

/** The initial values of a new club. */
export const plainClub = (): Omit<ClubRow, 'id' | 'name' | 'subdomain'> => ({
  logo: null,
  email: '',
  phone: '',
  address: '',
  city: '',
  county: '',
  region: '',
  postal_code: '',
  latitude: 0,
  longitude: 0,
  description: '',
  type: 'classic',
  is_active: true,
  validate_user: 0,
  hide_personal_data: false,
  hide_ranks: false,
  show_competitions: false,
  payment_accontation: 0,
  payment_online: 0,
  is_w2p: false,
  weather: 0,
  canceled: {},
  social: null,
  hero_images: { ...heroImages },
  main_thread: 0,
  owner_id: null,
})

/**
 * Initial values of a membership type; `club_id` and `name` have to be added. Settings that depend
 * on a flag start neutral: no discount with a null type and amount, and no limit per period with 0
 * days.
 */
export const plainMembership = (): Omit<MembershipTypeRow, 'id' | 'club_id' | 'name'> => ({
  price: 0,
  description: '',
  max_reservation_span: 14,
  is_reservation_cancelable: false,
  reservation_cancelable: null,
  max_reservation_per_period: false,
  max_reservation_per_period_days: 0,
  has_discount: false,
  discount_type: null,
  discount_amount: null,
  basic: 0,
})
