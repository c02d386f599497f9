/*
 * Declares the notifications that users receive and the categories in which they can switch them
 * off. A category lists short names, while `typeOf` turns a short name into the long, namespaced
 * form. The category titles are in two languages, and each category has its own default: all are
 * on except those for announced spectators and the contact form.
 */
import { Table, type Row } from '../engine/table'
import type { Text } from '../texts'

/**
 * Names without a category, such as 'ResetPasswordNotification' and 'ApplicationApproved', can't
 * be switched off. The double backslash in the source is a single one in the string.
 */
export type NotificationName =
  | 'AddedToReservation' | 'InvitedToReservation' | 'NewReservation' | 'NewMultipleReservation' | 'AdminError' | 'ContactMessage'
  | 'NewMessage' | 'NewClassifiedComment' | 'NewMember' | 'NewNews' | 'Notification' | 'NewResultComment'
  | 'RequestResultVerificationNotification' | 'ReservationCanceled' | 'ResetPasswordNotification' | 'ResultDisputed' | 'ResultVerified'
  | 'NewApplicant' | 'ApplicationApproved' | 'WatcherAnnounced' | 'TournamentStart' | 'NewPlayerInTournament' | 'NewPlayerInLeague'
  | 'NewProfileData' | 'TestNotification' | 'WeatherUpdate' | 'LeagueStart' | 'AddedToMultipleReservations'
  | 'Shop\\NewWorkOrderCreated' | 'Shop\\NewWorkOrderCompleted' | 'Shop\\NewOrderCreated' | 'Shop\\NewOrderCompleted'

export interface NotificationRow extends Row {
  user_id: number
  /**
   * A plain string, so the compiler doesn't check it against `NotificationName`.
   */
  type: string
  read_at: string | null
  /** The user who caused it; null: the service. */
  from_id: number | null
  created_at: string
  message: string
  link: string
}

interface NotificationCategory {
  key: string
  /**
   * `translate` picks `hr` for the languages hr, sr, sl and mk, and `en` for all others.
   */
  title: Text
  /** Whether it is on by default. */
  value: boolean
  /**
   * The compiler rejects a misspelled name, but doesn't notice a new name that was put into no
   * category. No name is in two categories, so a single switch decides about each.
   */
  names: NotificationName[]
}

export const notifications = new Table<NotificationRow>()

/** Categories that users can switch off. Notifications without a category are always sent. */
export const notificationCategories: NotificationCategory[] = [
  {
    key: 'RESERVATIONS',
    title: { hr: 'Rezervacije i otkazivanja', en: 'Bookings and cancellations' },
    value: true,
    names: ['AddedToReservation', 'InvitedToReservation', 'NewReservation', 'NewMultipleReservation', 'AddedToMultipleReservations', 'ReservationCanceled', 'WeatherUpdate'],
  },
  { key: 'MESSAGES', title: { hr: 'Nove poruke', en: 'New messages' }, value: true, names: ['NewMessage'] },
  {
    key: 'RESULTS',
    title: { hr: 'Rezultati i komentari', en: 'Results and comments' },
    value: true,
    names: ['NewResultComment', 'RequestResultVerificationNotification', 'ResultDisputed', 'ResultVerified'],
  },
  {
    key: 'COMPETITIONS',
    title: { hr: 'Lige i turniri', en: 'Leagues and tournaments' },
    value: true,
    names: ['TournamentStart', 'LeagueStart', 'NewPlayerInTournament', 'NewPlayerInLeague'],
  },
  { key: 'CLUB_NEWS', title: { hr: 'Novosti i oglasnik', en: 'News and classified ads' }, value: true, names: ['NewNews', 'NewClassifiedComment'] },
  { key: 'WATCHERS', title: { hr: 'Najavljeni gledatelji', en: 'Announced spectators' }, value: false, names: ['WatcherAnnounced'] },
  { key: 'ADMIN_MEMBERS', title: { hr: 'Novi članovi i zahtjevi', en: 'New members and requests' }, value: true, names: ['NewMember', 'NewApplicant', 'NewProfileData'] },
  {
    key: 'ADMIN_SHOP',
    title: { hr: 'Narudžbe i radni nalozi', en: 'Orders and work orders' },
    value: true,
    names: ['Shop\\NewOrderCreated', 'Shop\\NewWorkOrderCreated', 'Shop\\NewWorkOrderCompleted'],
  },
  { key: 'ADMIN_CONTACT', title: { hr: 'Upiti s obrasca za kontakt', en: 'Contact form' }, value: false, names: ['ContactMessage', 'AdminError'] },
]

/**
 * 'NewMessage' becomes App\Notifications\NewMessage, and a name with a prefix keeps it:
 * App\Notifications\Shop\NewOrderCreated. Accepts any string, without checking that the name
 * exists.
 */
export const typeOf = (name: string) => `App\\Notifications\\${name}`
