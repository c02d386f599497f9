/*
 * Fills the notification list of the account `member` with 25 entries of varied kinds, then gives
 * `admin` two unread ones about work. A row's position in the list sets its age, whether it is
 * read and, by default, its sender. Threads have to be seeded first, since one entry links to a
 * message that proposes slots.
 */
import { hoursFromNow, moment } from '../clock'
import { withClubName } from '../notify'
import { account } from '../tables/accounts'
import { notifications, typeOf } from '../tables/notifications'
import { messages } from '../tables/threads'
import { memberIds } from './accounts'

export function seedNotifications() {
  // A proposal sent by somebody else has to exist, because its thread and sender are read in the
  // rows below.
  const proposal = messages.first(({ user_id, multimedia_type }) => multimedia_type === 'terms' && user_id !== account.member)!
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
    ['LeagueStart', 'Počela je klupska liga', '/liga'],
    ['TournamentStart', 'Ždrijeb je objavljen', '/cup'],
    ['ResultVerified', 'Protivnik je potvrdio rezultat', '/result'],
    ['CourtMaintenance', 'Teren 4 se obnavlja od ponedjeljka', '/courts'],
    ['Notification', 'Nova ponuda žica u klupskoj trgovini', 'https://www.example.com/zice'],
    ['WatcherAnnounced', 'Na vaš meč dolazi gledatelj', '/schedule'],
    ...Array.from({ length: 9 }, (_, i): [string, string, string] => ['NewReservation', `Rezerviran je teren ${1 + (i % 3)} u ${10 + i}:00`, '/reservation']),
    ['ApplicationApproved', 'Dobro došao u klub!', '/'],
  ]
  // `entries()` comes before `reverse()`, so `i` remains the position in the list while the oldest
  // row is added first.
  for (const [i, [name, message, link, from]] of [...rows.entries()].reverse()) {
    // The gaps widen quadratically: row 0 is 2 hours old, row 4 is 26, and row 24 is 866, about 36
    // days.
    const time = moment(hoursFromNow(-2 - i * i * 1.5))
    // The five newest stay unread; the others count as read at the moment they were created. Three
    // types have no sender.
    notifications.add({
      user_id: account.member,
      type: typeOf(name),
      read_at: i < 5 ? null : time,
      from_id: ['Notification', 'WeatherUpdate', 'CourtMaintenance'].includes(name) ? null : from ?? memberIds[i]!,
      created_at: time,
      message: link === '/reservation' ? withClubName(1, message) : message,
      link,
    })
  }
  const atWork: [name: string, message: string, link: string, from: number][] = [
    ['Shop\\NewOrderCreated', 'New order in the club shop', '/admin/orders', account.member],
    ['NewApplicant', 'Wants to join the club', `/player/${account.applicant}`, account.applicant],
  ]
  for (const [i, [name, message, link, from_id]] of atWork.entries()) {
    // 30 hours ago for the order, 20 for the applicant.
    const created_at = moment(hoursFromNow(-30 + i * 10))
    notifications.add({ user_id: account.admin, type: typeOf(name), read_at: null, from_id, created_at, message, link })
  }
}
