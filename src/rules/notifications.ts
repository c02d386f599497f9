/**
 * Translates the type of a notification into the label and colour of its badge. The map is built
 * once, when the module loads, with the prefix put before each name, so a lookup needs the full
 * type: "NewMember" alone gets the fallback badge. The doubled backslashes stand for single ones,
 * so an entry under Shop has the key "App\Notifications\Shop\NewOrderCreated". If a name were
 * entered twice, the later entry would win.
 */
const prefix = 'App\\Notifications\\'

/** Types of notifications, each with its label's message key and its colour class. */
const badges = new Map(([
  ['AddedToReservation', 'Dodan si', 'badge-acrylic'],
  ['InvitedToReservation', 'Dodan si', 'badge-acrylic'],
  ['NewReservation', 'Rezervacija', 'badge-acrylic'],
  ['NewMultipleReservation', 'Ponavljajuća rezervacija', 'badge-acrylic'],
  ['AdminError', 'Greška', 'is-red'],
  ['ContactMessage', 'Poruka', 'is-primary'],
  ['NewMessage', 'Poruka', 'is-primary'],
  ['NewClassifiedComment', 'Komentar na oglasu', 'is-primary'],
  ['NewMember', 'Novi član', 'green'],
  ['NewNews', 'Obavijest', 'is-red'],
  ['Notification', 'Obavijest', 'badge-artificial-grass'],
  ['NewResultComment', 'Komentar na rezultat', 'badge-artifical-clay'],
  ['RequestResultVerificationNotification', 'Potvrda rezultata', 'badge-artifical-clay'],
  ['ReservationCanceled', 'Otkazivanje rezervacije', 'is-red'],
  ['ResetPasswordNotification', 'Promjena lozinke', 'is-red'],
  ['ResultDisputed', 'Odbijen rezultat', 'is-red'],
  ['ResultVerified', 'Potvrđen rezultat', 'darkgreen'],
  ['NewApplicant', 'Novi član - potvrda', 'green'],
  ['ApplicationApproved', 'Potvrda članstva', 'darkgreen'],
  ['WatcherAnnounced', 'Najavljen dolazak', 'badge-carpet'],
  ['TournamentStart', 'Turnir je počeo', 'is-orange'],
  ['NewPlayerInTournament', 'Prijava u turnir', 'is-clay'],
  ['NewPlayerInLeague', 'Prijava u ligu', 'is-clay'],
  ['NewProfileData', 'Novo profiliranje', 'green'],
  ['TestNotification', 'Test', 'badge-carpet'],
  ['WeatherUpdate', 'Vremenska prognoza', 'is-orange'],
  ['LeagueStart', 'Liga je počela', 'is-orange'],
  ['AddedToMultipleReservations', 'Dodan si na ponavljajuću rezervaciju', 'badge-acrylic'],
  ['Shop\\NewWorkOrderCreated', 'Radni nalog', 'is-tirkiz'],
  ['Shop\\NewWorkOrderCompleted', 'Nalog završen', 'badge-artificial-grass'],
  ['Shop\\NewOrderCreated', 'Nova narudžba', 'is-tirkiz'],
  ['Shop\\NewOrderCompleted', 'Narudžba završena', 'badge-artificial-grass'],
] as const).map(([name, label, colour]) => [prefix + name, { label, colour }]))

/**
 * The full type, built from the same prefix as the map's keys, so it can be compared directly with
 * a notification's type, and badgeOf finds "Rezervacija" for it. NewMultipleReservation is a type
 * of its own and isn't equal to it.
 */
export const newReservation = `${prefix}NewReservation`

/** The label and colour of a notification's type. The back end may send types that this client doesn't know. */
export const badgeOf = (type: string) => badges.get(type) ?? { label: 'Nije unesen', colour: 'is-red' }
