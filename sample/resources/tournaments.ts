/*
 * Runs knock-out tournaments from their creation through entries and the draw to the final scores.
 * The resource handles settings and status, its actions order the competitors for the draw, and
 * the routes at the end handle entries, seeds, admins and the import from a league. Competitors
 * are team ids, so `isOwn` looks up the players behind them, while admins are user ids. Matches
 * report back through `registerCompetition`, which moves the bracket on and saves the scores. Code
 * that changes competitors or admins calls `updateThread` afterwards to keep the discussion in
 * step.
 */
import { day } from '../clock'
import {
  anyOf, bit, byDistance, contains, dateOrNull, fail, failOnErrors, flag, idOf, idsOf, numberOrNull, oneOf, onlyIf,
  picture, resource, routes, show, showAll, signedInUsers, text,
  type Body, type Call, type Field, type FieldErrors, type Resource,
} from '../engine'
import { groupsOf } from '../leagues'
import { registerCompetition } from '../matches'
import { notify } from '../notify'
import { person } from '../people'
import { standingsOf } from '../standings'
import { openThread } from '../threads'
import {
  addCompetitors, advance, buildBracket, checkMatch, checkUndecided, checkWinner, clearBracket, draw, forPairsOnly, isInDraw,
  roundsOf, saveScores, tournamentOf, updateThread,
} from '../tournaments'
import { displayName, teams } from '../tables/accounts'
import { clubs } from '../tables/clubs'
import { gamesOfRound } from '../tables/games'
import { leagues } from '../tables/leagues'
import { resultOf } from '../tables/results'
import { plainTournament, tournamentRounds, tournaments, tournamentScores, type TournamentRoundRow, type TournamentRow } from '../tables/tournaments'
import { documentsOf, registerDocumentManagers } from './documents'
import { gameResource } from './games'
import { teamResource } from './teams'

/**
 * The tournament's own admins have the same rights as the administrators of its club. The checks
 * below build on this.
 */
const manages = (tournament: TournamentRow, call: Call) =>
  tournament.admins.some(id => call.isMe(id)) || call.isAdministrator(tournament.club_id)
function requireManager(tournament: TournamentRow, call: Call) {
  if (!manages(tournament, call)) fail(403, 'nematePravoNaOvuRadnju')
}
/**
 * In doubles, either player of the pair counts as its owner.
 */
const isOwn = (competitor: number, call: Call) => teams.get(competitor)?.players.some(id => call.isMe(id)) ?? false
const isCompetitor = ({ competitors }: TournamentRow, call: Call) => competitors.some(id => isOwn(id, call))

// Gives the shared match code what it needs to know about tournament matches. Each answer is
// looked up from the game's tournament, so rights and seeds are those of the moment.
registerCompetition('round', {
  type: 'App\\Models\\TournamentRound',
  isDoubles: game => tournamentOf(game).is_doubles,
  manages: (game, call) => manages(tournamentOf(game), call),
  reference: game => ({ tournament_id: tournamentOf(game).id }),
  sideDetails: (game, side) => ({ seed: tournamentOf(game).seeds[side] ?? null }),
  check: checkMatch,
  checkWinner,
  // The bracket moves on first, so that the scores are saved from its new state.
  onChange(game) {
    advance(game)
    saveScores(tournamentOf(game))
  },
})

registerDocumentManagers('tournament_id', (id, call) => manages(tournaments.need(id), call))

/**
 * Each round can bring its games along, and the tournament's `rounds` include goes through this
 * resource.
 */
const roundResource: Resource<TournamentRoundRow> = resource<TournamentRoundRow>({
  paths: ['tournament_round'],
  table: tournamentRounds,
  everyClub: true,
  readers: signedInUsers,
  include: { games: (round, call) => showAll(gameResource, gamesOfRound(round.id), call) },
})

/**
 * Finds no row as long as the competitor has no score in this tournament.
 */
const scoreOf = ({ id }: TournamentRow, competitor: number) =>
  tournamentScores.first(({ tournament_id, team_id }) => tournament_id === id && team_id === competitor)

function showCompetitor(tournament: TournamentRow, id: number, call: Call) {
  // The empty object lets the defaults apply, so a competitor without a score gets null for both.
  const { final_status = null, final_score = null } = scoreOf(tournament, id) ?? {}
  const seed = tournament.seeds[id] ?? null
  // The seed is given twice, next to the team's fields and inside `pivot`.
  return { ...show(teamResource, teams.need(id), call), seed, pivot: { final_status, final_score, seed } }
}

/**
 * A final status of `*` marks the winner. Until a score has it, the result is null.
 */
function winnerOf(tournament: TournamentRow, call: Call) {
  const winner = tournamentScores.first(({ tournament_id, final_status }) => tournament_id === tournament.id && final_status === '*')
  return winner ? show(teamResource, teams.need(winner.team_id), call.forInclude('winner_user')) : null
}

/**
 * Nothing sent, or null, yields undefined instead of a value. Otherwise both parts are read from
 * the nested object, with the stored picture as the previous value.
 */
const winner: Field<TournamentRow['winner']> = (body, key, stored) => {
  const sent = body[key] as Body | null | undefined
  if (!sent) return
  return { description: text(sent, 'description', '') ?? stored?.description ?? '', image: picture()(sent, 'image', stored?.image ?? null) ?? null }
}

export const tournamentResource: Resource<TournamentRow> = resource<TournamentRow>({
  paths: ['tournament'],
  table: tournaments,
  everyClub: true,
  readers: signedInUsers,
  // Undefined overrides the spread values, and JSON drops such keys. Raw ids and seeds thus stay
  // out of the reply, and players, admins and thread are available as includes instead.
  show: (tournament, call) => ({
    ...tournament,
    competitors: undefined,
    seeds: undefined,
    admins: undefined,
    thread_id: undefined,
    winner: tournament.winner ?? undefined,
    type: 'SingleElimination',
    players_in_groups: 0,
    players_count: tournament.competitors.length,
    data: { cup_scoring: tournament.cup_scoring },
    winner_user: winnerOf(tournament, call),
    link: `/cup/${tournament.id}`,
  }),
  include: {
    // Picks four fields, so the rest of the club's row stays out of the reply.
    club({ club_id }) {
      const { id, name, city, logo } = clubs.need(club_id)
      return { id, name, city, logo }
    },
    players: (tournament, call) => tournament.competitors.map(id => showCompetitor(tournament, id, call)),
    admins: ({ admins }) => admins.map(person),
    rounds: (tournament, call) => showAll(roundResource, roundsOf(tournament), call),
    documents: ({ id }) => documentsOf({ tournament_id: id }),
    thread: ({ thread_id }) => (thread_id ? { id: thread_id } : null),
    league({ league_id }) {
      const league = leagues.get(league_id)
      return league ? { id: league.id, name: league.name } : null
    },
  },
  // In a club's list, a tournament that is hidden there still appears for those who manage it or
  // play in it. Without a club filter all tournaments are candidates.
  rows: call => (call.filters.club
    ? tournaments.where(row => row.show_in_club || manages(row, call) || isCompetitor(row, call))
    : tournaments.rows),
  filter: {
    status: anyOf(({ status }) => status),
    name: contains(({ name }) => name),
    // The value is a user id, and it also finds tournaments which that user entered as part of a
    // pair.
    mine: value => ({ competitors }) => competitors.some(id => teams.get(id)?.players.includes(Number(value))),
    admins: value => ({ admins }) => admins.includes(Number(value)),
    show_on_velmora: onlyIf(({ show_on_velmora, club_id }, call) =>
      show_on_velmora && (Boolean(call.filters.club) || club_id !== call.clubId)),
  },
  sort: { distance: byDistance(({ club_id }) => clubs.get(club_id)) },

  may: {
    // Ordinary members can create tournaments only in a club that shows competitions.
    create: ({ club_id }, call) => call.isAdministrator(club_id) || (call.isMember(club_id) && clubs.need(club_id).show_competitions),
    // A body with no key besides `id` sets no field, so it passes without rights. The draw actions
    // below check the rights themselves.
    update: (tournament, call) => manages(tournament, call) || Object.keys(call.body).every(key => key === 'id'),
    delete: manages,
  },
  fields: {
    name: text,
    status: oneOf('0', '1', '2', '3', '4', '5'),
    access_level: oneOf('private', 'open'),
    is_doubles: flag,
    // Null is stored as 0, which `checkEntry` treats as no limit. An absent key gives undefined.
    number_of_players: (body, key) => (key in body ? oneOf(0, 4, 8, 16, 32, 64, 128, 256)(body, key, 0) ?? 0 : undefined),
    boarding_type: oneOf(null, 0, 1),
    application_deadline: dateOrNull,
    active_from: dateOrNull,
    active_to: dateOrNull,
    price: numberOrNull,
    online_payment: bit,
    playing_sets: numberOrNull,
    game_in_set: numberOrNull,
    last_set: text,
    description: text,
    cup_scoring: oneOf<number | null>(null, 125, 250, 500, 1000),
    show_on_velmora: flag,
    show_in_club: flag,
    league_id: (body, key) => (key in body ? idOf(body[key]) : undefined),
    winner,
  },
  required: ['name', 'playing_sets', 'game_in_set', 'last_set'],
  // The creator becomes the first admin and can therefore manage the tournament without being an
  // administrator of the club.
  defaults: call => ({ ...plainTournament(), club_id: call.clubId, name: '', playing_sets: null, game_in_set: null, last_set: '', admins: [call.me.id] }),
  // Compares only if both days are set. A tournament that begins and ends on the same day is
  // valid.
  check: ({ active_from, active_to }): FieldErrors => (active_from && active_to && active_to < active_from ? { active_to: [{ hr: 'Turnir završava prije nego što počne.', en: 'The tournament ends before it begins.' }] } : {}),
  create(save, call) {
    // `players_count` is a key that `show` adds, so a body with it was made from a tournament that
    // had been read. Such a copy starts without the old size and winner.
    const isCopy = 'players_count' in call.body
    const tournament = save(isCopy ? { number_of_players: 0, winner: null } : {})
    // Needs the saved row for its name and club. The thread opens with no one in it, and
    // `updateThread` follows once the id is stored.
    tournament.thread_id = openThread(tournament.name, [], tournament.club_id).id
    updateThread(tournament)
    return tournament
  },
  // All checks that can refuse the change stand before `save`, so a refused request leaves the
  // tournament as it was. The steps after it work with the new values. Status `4` is a running
  // tournament and `5` a finished one.
  update(tournament, save, call) {
    const before = tournament.status
    const after = String(call.body.status ?? before)
    // A request that also finishes the tournament doesn't rebuild the bracket.
    const buildsBracket = flag(call.body, 'createGames', false) && after !== '5'
    // Finished is final: a request may repeat status `5`, but not leave it.
    if (before === '5' && after !== '5') fail(409, 'turnirJeZavren')
    if (buildsBracket) checkUndecided(tournament)
    // A running tournament can go back to `3`, but no further.
    if (before === '4' && ['0', '1', '2'].includes(after)) fail(409, 'Turnir je počeo')
    const isDoubles = flag(call.body, 'is_doubles', tournament.is_doubles) ?? tournament.is_doubles
    // Entries are either single players or pairs, so the kind can change only while there are
    // none. Sending the same value again does no harm.
    if (isDoubles !== tournament.is_doubles && tournament.competitors.length) fail(409, 'dokImaPrijavljenihVrstaTurniraNeMoeSeMijenjati')
    save()
    // Comes after `save`, because the bracket has to fit the size that was just stored.
    if (buildsBracket) buildBracket(tournament, call)
    saveScores(tournament)
    // Tests the change of status, so later updates of a running tournament don't announce the
    // start again. For pairs both players are told.
    if (tournament.status === '4' && before !== '4') notifyPlayers('TournamentStart', tournament, tournament.competitors.flatMap(id => teams.get(id)?.players ?? []), call)
  },
  delete(tournament, remove, call) {
    // Clears the games first, while the tournament they belong to still exists.
    clearBracket(tournament, call)
    remove()
  },
  actions: {
    strength: drawBy(tournament => {
      // Uses the rating in the tournament's club, and the global one for a team that has none
      // there. The strongest comes first.
      const rating = (id: number) => teams.need(id).club_ratings[tournament.club_id] ?? teams.need(id).rating
      return competitors => competitors.toSorted((a, b) => rating(b) - rating(a))
    }),
    random: drawBy(() => shuffled),
    seed: drawBy(({ seeds }) => competitors => {
      // Seeded competitors come first by ascending seed, the others follow at random. With 5, 12
      // and 7 entered and seeds 2 for 12 and 1 for 7, the order is 7, 12, 5.
      const seeded = competitors.filter(id => seeds[id]).sort((a, b) => seeds[a]! - seeds[b]!)
      return [...seeded, ...shuffled(competitors.filter(id => !seeds[id]))]
    }),
  },
})

/**
 * Must be reached through a function in the actions above, as it isn't initialised yet when
 * `resource` runs. `toSorted` returns a copy, so the stored order of entries stays.
 */
const shuffled = (competitors: number[]) => {
  // One lot per competitor is drawn beforehand. Random answers within the comparison would
  // contradict each other and skew the order.
  const lots = new Map(competitors.map(id => [id, Math.random()]))
  return competitors.toSorted((a, b) => lots.get(a)! - lots.get(b)!)
}

/**
 * Turns an ordering into an action. `order` first gets the tournament, for its ratings or seeds,
 * and returns the function that sorts the competitors. It is a function declaration because the
 * resource above calls it while the module loads.
 */
function drawBy(order: (tournament: TournamentRow) => (competitors: number[]) => number[]) {
  return (tournament: TournamentRow, call: Call) => {
    requireManager(tournament, call)
    draw(tournament, order(tournament), call)
  }
}

/**
 * Sends one of two messages, both in two languages. While the status is `3`, the link leads
 * straight to the entry page of the tournament.
 */
function notifyPlayers(name: 'TournamentStart' | 'NewPlayerInTournament', { id, name: cup, status }: TournamentRow, userIds: number[], call: Call) {
  const player = displayName(call.me)
  notify(name, userIds, {
    message: name === 'TournamentStart'
      ? { hr: `Počeo je turnir ${cup}`, en: `The tournament ${cup} has begun` }
      : { hr: `${player}: prijava u turnir ${cup}`, en: `${player} has entered the tournament ${cup}` },
    link: `/cup/${id}${status === '3' ? '/open-onboarding' : ''}`,
    from: call.me.id,
  })
}

/** Players can enter until the end of the last day in the club's time zone. */
const isLate = ({ application_deadline }: TournamentRow) => application_deadline !== null && day() > application_deadline

/** Fails if the competitors can't enter. Players can enter until the deadline, and join the waiting list once the tournament is running. */
function checkEntry(tournament: TournamentRow, ids: number[], call: Call) {
  // The checks up to the duplicate entry hold for everybody, managers included.
  if (tournament.status === '5') fail(409, 'turnirJeZavren')
  // Doubles need teams of two and singles teams of one. An id without a team has no length to
  // match and is refused as well.
  failOnErrors(ids.some(id => teams.get(id)?.players.length !== (tournament.is_doubles ? 2 : 1))
    ? { players: [tournament.is_doubles ? forPairsOnly : { hr: 'Ovaj turnir igraju pojedinci.', en: 'This tournament is played in singles.' }] }
    : {})
  // Refuses only if all of them are entered already, so a mixed list goes on. The caller makes
  // sure that the list isn't empty, since `every` is true for an empty one.
  if (ids.every(id => tournament.competitors.includes(id))) fail(409, { hr: 'Prijava je već zaprimljena.', en: 'This entry is there already.' })
  // Managers may enter others at any later status but `5`, regardless of access, deadline and
  // size.
  if (manages(tournament, call)) return
  // Tells players that entries are closed, where the next line would only say that they lack the
  // right.
  if (tournament.access_level === 'open' && tournament.status === '1') fail(409, 'prijaveSuZavrene')
  // Players can enter only their own teams, and only in an open tournament with status `3` or `4`.
  if (tournament.access_level !== 'open' || !['3', '4'].includes(tournament.status) || !ids.every(id => isOwn(id, call))) fail(403, 'nematePravoNaOvuRadnju')
  // This is the waiting list, to which neither the deadline nor the size applies.
  if (tournament.status === '4') return
  failOnErrors(isLate(tournament) ? { players: ['istekoJeRokZaPrijave'] } : {})
  // The size limits entries only if a boarding type other than 0 is set. With 16 places, the entry
  // is accepted at 15 competitors and refused at 16.
  if (tournament.boarding_type && tournament.number_of_players && tournament.competitors.length >= tournament.number_of_players) fail(409, 'prijaveSuZavrene')
}

/** Removes a competitor who isn't in the draw. Players can leave until the deadline, and from the waiting list of a running tournament. */
function leave(tournament: TournamentRow, competitor: number, call: Call) {
  // Being late matters only before the start. Managers are let through by the next line.
  const mayLeave = isOwn(competitor, call) && (tournament.status === '4' || !isLate(tournament))
  if (!mayLeave && !manages(tournament, call)) fail(403, 'nematePravoNaOvuRadnju')
  // Holds for managers too, as the bracket would otherwise keep a competitor who is no longer
  // entered. They are told to take the competitor out of the draw first, players that entries are
  // closed.
  if (isInDraw(tournament, competitor)) fail(409, manages(tournament, call) ? 'natjecateljJeUDrijebuPrvoGaUkloniteIzDrijeba' : 'prijaveSuZavrene')
  tournament.competitors = tournament.competitors.filter(id => id !== competitor)
  // Otherwise the old seed would come back if the same competitor entered again.
  delete tournament.seeds[competitor]
  updateThread(tournament)
}

routes({
  'GET v2/tournament/:tournament_id/user': call => {
    const tournament = tournaments.need(call.id('tournament_id'))
    // Lists everybody unless the filter is exactly `true`, which leaves the seeded ones.
    const listed = tournament.competitors.filter(id => call.filters.seed !== 'true' || tournament.seeds[id])
    return { data: listed.map(id => showCompetitor(tournament, id, call)), meta: { total: listed.length, last_page: 1 } }
  },
  'POST v2/tournament/:tournament_id/user': call => {
    // One request can set seeds, add admins and enter competitors, and the reply is the tournament
    // with its players and admins.
    const tournament = tournaments.need(call.id('tournament_id'))
    const players = (Array.isArray(call.body.players) ? call.body.players : []) as Body[]
    // An entry with a `seed` key for someone already entered changes the seed, all others are
    // newcomers. If 7 is entered, a list of 7 with seed 1 and a plain 9 seeds 7 and enters 9.
    const seeded = players.filter(player => 'seed' in player && tournament.competitors.includes(idOf(player) ?? 0))
    const newcomers = idsOf(players.filter(player => !seeded.includes(player)))
    // Players may send newcomers, but admins and seeds need a manager. This is settled before
    // anything changes.
    if (call.body.admins || seeded.length) requireManager(tournament, call)
    for (const { id, seed } of seeded) {
      // A seed of 0, null or an empty string removes the stored one.
      if (Number(seed)) tournament.seeds[Number(id)] = Number(seed)
      else delete tournament.seeds[Number(id)]
    }
    // The set keeps a person who is already an admin from being listed twice.
    tournament.admins = [...new Set([...tournament.admins, ...idsOf(call.body.admins)])]
    if (newcomers.length) {
      checkEntry(tournament, newcomers, call)
      addCompetitors(tournament, newcomers)
      // Admins hear about entries that players make themselves, not about those made by a manager.
      if (!manages(tournament, call)) notifyPlayers('NewPlayerInTournament', tournament, tournament.admins, call)
    }
    updateThread(tournament)
    return show(tournamentResource, tournament, call.withIncludes('players', 'admins'))
  },
  'DELETE v2/tournament/:tournament_id/user/:id': call => {
    const tournament = tournaments.need(call.id('tournament_id'))
    // The id is a competitor by default and a user if the body has `admin`. `leave` checks the
    // rights on its own, since players may withdraw themselves.
    if (!call.body.admin) return leave(tournament, call.id(), call)
    requireManager(tournament, call)
    tournament.admins = tournament.admins.filter(id => id !== call.id())
    updateThread(tournament)
  },
  'GET v2/tournament/:tournament_id/import/:league_id': call => {
    const tournament = tournaments.need(call.id('tournament_id'))
    requireManager(tournament, call)
    const league = leagues.need(call.id('league_id'))
    // Only a finished league has final standings to take over.
    if (league.status !== '5') fail(409, { hr: 'Liga nije završena.', en: 'This league is not finished.' })
    // Enters the competitors group by group in the order of the standings. Groups with 4, 9 and 2,
    // 6 give 4, 9, 2, 6.
    addCompetitors(tournament, groupsOf(league).flatMap(standingsOf).map(({ competitor }) => competitor))
  },
  'GET v2/tournament/:tournament_id/game': call => {
    // Without the filter this is NaN, which counts as false below and so leaves the games of all
    // players in.
    const player = Number(call.filters.player)
    // The player is a user id, so games played in a pair are found too. `not_played` leaves out
    // games with a result and those that were surrendered.
    const found = roundsOf(tournaments.need(call.id('tournament_id'))).flatMap(({ id }) => gamesOfRound(id)).filter(game =>
      (!player || game.sides.some(id => teams.get(id)?.players.includes(player))) &&
      (call.filters.not_played !== 'true' || (!resultOf(game.id) && !game.is_surrendered)))
    // The whole list goes out at once, hence a single page.
    return { data: showAll(gameResource, found, call), meta: { total: found.length, last_page: 1 } }
  },
})
