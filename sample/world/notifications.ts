/*
 * Defines notifications and the kinds by which users switch them on and off, and fills the table
 * with examples for a member and an administrator. A kind lists short names, while a stored row
 * has the longer form made by typeOf, so the two can be compared only after converting one of
 * them. The fill reads a message from the threads, which must exist by then. Times are counted
 * back from now, so the examples stay recent whenever the tables are filled.
 */
import { hoursFromNow, moment } from '../clock'
import { Table, type Row } from '../engine/table'
import { inClub } from '../notify'
import type { Text } from '../texts'
import { account, memberIds } from './accounts'
import { messages } from './threads'

/**
 * The doubled backslash stands for a single one in the string, so the shop names have a prefix
 * separated by one backslash.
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
   * The full form from typeOf, not a bare NotificationName.
   */
  type: string
  /**
   * Null while unread.
   */
  read_at: string | null
  /** Who caused it; without one the service speaks. */
  from_id: number | null
  created_at: string
  message: string
  /**
   * Either a path within the app or a complete web address.
   */
  link: string
}

interface Kind {
  key: string
  title: Text
  /** Whether it starts switched on. */
  value: boolean
  /**
   * Short names, without the prefix that typeOf adds. A name listed in no kind can't be switched
   * off.
   */
  names: NotificationName[]
}

export const notifications = new Table<NotificationRow>()

/** What users switch on and off; a notification of no kind always arrives. */
export const notificationKinds: Kind[] = [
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
 * Turns NewNews into App\Notifications\NewNews; a shop name keeps its own prefix after this one.
 */
export const typeOf = (name: string) => `App\\Notifications\\${name}`

export function fillNotifications() {
  // Needs a message with proposed times from someone other than the member. Without one, reading
  // its thread below throws and the fill stops.
  const proposal = messages.first(({ user_id, multimedia_type }) => multimedia_type === 'terms' && user_id !== account.member)!
  // Newest first, since the position sets the age, the read state and the default sender. Names
  // are plain strings here, which lets in CourtMaintenance, a name outside NotificationName and
  // thus of no kind.
  const rows: [name: string, message: string, link: string, from?: number][] = [
    ['RequestResultVerificationNotification', 'Potvrdite rezultat jučerašnjeg meča', '/result'],
    ['NewReservation', 'Rezerviran je teren 1 za sutra u 18:00', '/reservation'],
    ['NewMessage', 'Predlaže termine', `/messages/${proposal.thread_id}`, proposal.user_id],
    ['NewNews', 'Krov nad terenom 3 je popravljen', '/news'],
    ['Notification', 'Klupska večera je u petak u 20 sati. Prijave do srijede.', 'https://www.example.com/vecera'],
    ['AddedToReservation', 'Dodan si u rezervaciju terena 2', '/reservation'],
    ['ReservationCanceled', 'Otkazana je rezervacija terena 1', '/reservation'],
    ['WeatherUpdate', 'Zbog kiše se na vanjskim terenima danas ne igra.', ''],
    ['NewClassifiedComment', 'Novi komentar na vaš oglas', '/classified'],
    ['LeagueStart', 'Počela je zimska liga', '/liga'],
    ['TournamentStart', 'Ždrijeb je objavljen', '/cup'],
    ['ResultVerified', 'Protivnik je potvrdio rezultat', '/result'],
    ['CourtMaintenance', 'Teren 4 se obnavlja od ponedjeljka', '/courts'],
    ['Notification', 'Nova ponuda žica u klupskoj trgovini', 'https://www.example.com/zice'],
    ['WatcherAnnounced', 'Na vaš meč dolazi gledatelj', '/schedule'],
    ...Array.from({ length: 9 }, (_, i): [string, string, string] => ['NewReservation', `Rezerviran je teren ${1 + (i % 3)} u ${10 + i}:00`, '/reservation']),
    ['ApplicationApproved', 'Dobro došao u klub!', '/'],
  ]
  // The numbers are attached before the reversal, so `i` is still the place in the list above,
  // while the oldest row is added first. The reversal works on a copy and leaves `rows` as it was.
  for (const [i, [name, message, link, from]] of [...rows.entries()].reverse()) {
    // The gaps widen with age: the first is 2 hours old, the second 3.5, the fifth 26, and the
    // last of the 25 is 866 hours, about 36 days.
    const time = moment(hoursFromNow(-2 - i * i * 1.5))
    // The five newest are unread; the others count as read at the moment they were created. Three
    // names have no sender. The rest take the sender given in the row, as the proposal does, or
    // else the member at the same position in `memberIds`. Only messages that link to the bookings
    // go through inClub, for club 1.
    notifications.add({
      user_id: account.member,
      type: typeOf(name),
      read_at: i < 5 ? null : time,
      from_id: ['Notification', 'WeatherUpdate', 'CourtMaintenance'].includes(name) ? null : from ?? memberIds[i]!,
      created_at: time,
      message: link === '/reservation' ? inClub(1, message) : message,
      link,
    })
  }
  // For the administrator, and oldest first, unlike the list above. The sender is required here,
  // so there is no fallback.
  const atWork: [name: string, message: string, link: string, from: number][] = [
    ['Shop\\NewOrderCreated', 'New order in the club shop', '/admin/orders', account.member],
    ['NewApplicant', 'Wants to join the club', `/player/${account.applicant}`, account.applicant],
  ]
  for (const [i, [name, message, link, from_id]] of atWork.entries()) {
    // The order is 30 hours old, the application 20, so they are added in order of time without a
    // reversal.
    const created_at = moment(hoursFromNow(-30 + i * 10))
    notifications.add({ user_id: account.admin, type: typeOf(name), read_at: null, from_id, created_at, message, link })
  }
}
