const prefix = 'App\\Notifications\\'

/** Name of a type, its label's message key and the class of its colour. */
const kinds = new Map(([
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

export const newReservation = `${prefix}NewReservation`

/** How a notification's type is shown; the back end may know more types than this client. */
export const badgeOf = (type: string) => kinds.get(type) ?? { label: 'Nije unesen', colour: 'is-red' }
