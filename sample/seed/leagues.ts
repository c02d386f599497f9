/*
 * Creates the sample leagues: a detailed main league, running, upcoming and finished ones, leagues
 * of other clubs and ELO leagues. Each starts in `add`, which writes the league with its thread
 * and groups and, once its status calls for it, the matches. `playPart` or `play` then turns some
 * of those matches into results through `addResult`. Competitors are person ids, or pair ids in
 * doubles. Accounts, courts and the calendar must be seeded first, since the main league also
 * links matches to bookings.
 */
import { day, moment, now, onDay } from '../clock'
import { addGroup, createMatches, createNextCycle, groupsOf, updateThreads } from '../leagues'
import { account } from '../tables/accounts'
import { bookings } from '../tables/bookings'
import { documents } from '../tables/documents'
import { games, gamesOf, type GameRow } from '../tables/games'
import { leagueGroups, leagues, plainLeague, type LeagueRow } from '../tables/leagues'
import { threads } from '../tables/threads'
import { openThread } from '../threads'
import { memberIdsOf, pair, pairIds } from './accounts'
import { book, opponent } from './calendar'
import { court } from './courts'
import { pdfOf, svgOf } from './documents'
import { addResult } from './results'
import { addMessage, proposedSlots } from './threads'

/** Adds a league with these competitors in its groups, and others without a group. */
export function add(fields: Partial<LeagueRow> & { name: string }, groups: number[][] = [[]], waiting: number[] = []) {
  const { club_id = 1, name } = fields
  // `fields` comes last and can replace the derived values; `thread_id: null`, for instance,
  // leaves the league without its thread. The group size is that of the first group, or 4 if that
  // group is empty. `competitors` also holds those who wait without a group: the main league has
  // 20 in groups and 2 waiting, so 22.
  const league = leagues.add({
    ...plainLeague(),
    players_in_groups: groups[0]!.length || 4,
    competitors: [...groups.flat(), ...waiting],
    thread_id: openThread(name, [], club_id).id,
    created_at: moment(onDay(-45)),
    ...fields,
  })
  for (const competitors of groups) addGroup(league, { competitors })
  // The matches are made from the groups, so the groups have to exist by now. A league that gets
  // status '4' only later needs its own call to `createMatches`.
  if (league.status === '4' || league.status === '5') createMatches(league)
  updateThreads(league)
  return league
}

/**
 * `play` picks an entry by match id times 5, modulo 9. As 5 and 9 share no factor, nine
 * consecutive ids get nine different scores: id 2 gives entry 1 and id 3 gives entry 6.
 */
const scores = ['6:4 6:3', '3:6 4:6', '7:6(7:4) 6:4', '6:4 4:6 10:8', '2:6 1:6', '6:2 6:1', '6:7(5:7) 6:3 7:10', '6:3 7:5', '4:6 6:4 8:10']

/** Adds a result. The score is always the same for the same match. */
const play = (game: GameRow, at: Date, more: Partial<Parameters<typeof addResult>[0]> = {}) =>
  addResult({
    sides: game.sides,
    score: scores[(game.id * 5) % scores.length]!,
    at,
    game_id: game.id,
    club_id: leagueOf(game).club_id,
    ...more,
  })

/**
 * Works only for matches in a league group, because it goes from the match to its group and from
 * there to the league.
 */
const leagueOf = (game: GameRow) => leagues.need(leagueGroups.need(game.group_id!).league_id)

/** Adds results for the first matches of each group. `part`: 0.5 is half of them. */
export function playPart(league: LeagueRow, part: number, lastDaysAgo = 2) {
  for (const group of groupsOf(league)) {
    // The share is rounded: of 6 matches, 0.5 gives 3 and 0.3 gives 2.
    const played = gamesOf(group.id).slice(0, Math.round(gamesOf(group.id).length * part))
    // Matches lie two days apart, and the latest is `lastDaysAgo` + 2 days old. With 3 matches and
    // the default of 2 they were played 8, 6 and 4 days ago, at 17, 18 and 19 o'clock.
    for (const [i, game] of played.entries()) play(game, onDay(-lastDaysAgo - 2 * (played.length - i), 17 + (i % 4)))
  }
}

/** The main league, half played, with all possible states of a match. */
function seedMainLeague() {
  const { member, organiser } = account
  // The last group is the member's own. Its matches are set one by one below, so changing its
  // competitors breaks the lookups there.
  const groups = [
    [24, 25, 26, 27, 29],
    [30, 31, 32, 35, 36],
    [38, 39, 40, 41, 42],
    [member, opponent.often, opponent.fourTimes, opponent.once, 37],
  ]
  const league = add({
    name: 'Klupska liga',
    type: 'open',
    status: '4',
    rounds_of_play: 2,
    description: 'Loptice donosi domaćin. Tko kasni više od 15 minuta, gubi prvi set.',
    start_date: day(-30),
    finish_onboarding: day(-35),
    finish_date: day(40),
    admins: [organiser],
  }, groups, [43, 44])

  const [, second, , own] = groupsOf(league)
  second!.frozen[31] = { since: moment(onDay(-6)), index: 3 }
  // The first three groups get results by formula, from 24 days ago up to 6 days ago. The own
  // group is left out so that its matches stay free for the chosen states.
  for (const group of groupsOf(league).slice(0, 3)) {
    for (const [i, game] of gamesOf(group.id).slice(0, 10).entries()) play(game, onDay(-24 + 2 * i, 17 + (i % 4)))
  }

  // The order of the sides counts: the two rounds hold both `37, opponent.once` and
  // `opponent.once, 37` as separate matches. A pairing that does not exist yields undefined, and
  // the next access to the match throws.
  const match = (...sides: number[]) => games.first(game => game.group_id === own!.id && game.sides.join() === sides.join())!
  play(match(member, opponent.often), onDay(-20, 18), { score: '6:4 3:6 10:7' })
  play(match(member, opponent.once), onDay(-12, 19), { score: '4:6 6:7(5:7)' })
  play(match(opponent.often, opponent.fourTimes), onDay(-15, 18), { score: '6:2 6:4' })
  play(match(opponent.often, opponent.once), onDay(-9, 18), { score: '3:6 6:4 8:10' })
  play(match(opponent.fourTimes, 37), onDay(-7, 17), { score: '7:5 6:3' })
  // This result overrides the usual ones: it is five hours old, not verified, and has only the
  // second of its two `confirmed` flags set.
  play(match(member, 37), new Date(now().getTime() - 5 * 3_600_000), { score: '6:3 6:4', verified_at: null, confirmed: [0, 1] })
  // These matches get no result. Any value other than zero here also keeps the live seed from
  // picking them.
  match(opponent.once, 37).is_surrendered = 1
  match(37, opponent.often).is_surrendered = 2
  match(37, opponent.once).is_surrendered = 3
  // The calendar seed made this booking, and the sides must be in the same order as there. Only
  // one that starts after the current time counts, so it may be absent, and then the match stays
  // without a booking.
  const today = bookings.first(({ sides, from }) => sides.join() === `${member},${opponent.fourTimes}` && from > moment())
  if (today) today.game_id = match(member, opponent.fourTimes).id
  book(court.clay, onDay(7, 18), { sides: [opponent.once, opponent.often], game_id: match(opponent.once, opponent.often).id })

  const thread = threads.need(league.thread_id!)
  addMessage(thread, organiser, 600, 'Dobro došli u Klupsku ligu! Prvi krug traje do kraja mjeseca.')
  addMessage(thread, opponent.often, 300, { picture: '/images/pair/6/28.svg', caption: 'Najduži meč lige do sada' })
  addMessage(thread, 37, 170, 'Traži li netko protivnika za vikend?')
  addMessage(thread, member, 50, [proposedSlots(court.clay, 2, 1700), proposedSlots(court.indoor, 3, 1900, 1950)])
  addMessage(thread, organiser, 26, 'Rezultate unesite isti dan, hvala.')
  const attach = (title: string, name: string, type: string, bytes: Uint8Array<ArrayBuffer>) =>
    documents.add({ league_id: league.id, tournament_id: null, title, name, type, bytes })
  // The text inside the PDF is written without special letters because `pdfOf` counts one byte per
  // character. Titles and file names are free of that limit.
  attach('Pravilnik', 'pravilnik.pdf', 'application/pdf', pdfOf('Klupska liga', 'Pravilnik', '', 'Igra se na dva dobivena seta.', 'Umjesto treceg seta igra se tie-break do 10.'))
  attach('Raspored terena', 'tereni.svg', 'image/svg+xml', svgOf('Tereni 1 do 3'))
  attach('Česta pitanja i žalbe', 'česta-pitanja.pdf', 'application/pdf', pdfOf('Pitanja i odgovori'))
}

function seedRunning() {
  const { member, organiser } = account
  const running: Partial<LeagueRow> = { status: '4', start_date: day(-21), finish_date: day(25) }
  // The numbers in these groups are ids of pairs, not of persons, which is what `is_doubles`
  // stands for here.
  const pairs = add(
    { ...running, name: 'Liga parova', is_doubles: true, freeze: 1, admins: [organiser], description: 'Igra se petkom i subotom.' },
    [pairIds.slice(6, 10), [pair.member, ...pairIds.slice(10, 13)]],
  )
  playPart(pairs, 0.5)

  const first = add({ name: 'Gradska piramida', status: '5', start_date: day(-120), finish_date: day(-40), groups_custom_points: 1 }, [[24, 46, member, 47], [48, 49, 50, 51]])
  // The groups get their own points, 4 for the first and 3 for the second, before any result is
  // added.
  for (const [i, group] of groupsOf(first).entries()) Object.assign(group, { points: 4 - i, points_loser: 1, points_match: 0 })
  // With 42 the latest match is 44 days old, which is before the league's finish 40 days ago.
  playPart(first, 1, 42)
  const second = createNextCycle(first)
  // The next cycle does not pass through `add`, so its status, start and matches are set here by
  // hand. The matches must exist before `playPart` can find them.
  Object.assign(second, { status: '4', start_date: day(-14) })
  createMatches(second)
  playPart(second, 0.3)

  const plain = add({ ...running, name: 'Liga veterana', points_loser: null, points_match: null, thread_id: null }, [[52, 53, 54, 55], [56, 57, 58, 59]])
  playPart(plain, 0.5)
  add({ ...running, name: 'Interna liga', show_on_velmora: false }, [[60, 61, 62], [63, 64, 65]])
  add({ ...running, name: 'Izbornička liga', show_in_club: false }, [[66, 67, 68, 69]])
}

function seedPreparation() {
  const { admin, organiser } = account
  const open: Partial<LeagueRow> = { type: 'open', start_date: day(14), finish_date: day(90) }
  add({ name: 'Mala liga', start_date: day(30), finish_date: day(120), admins: [organiser] }, [[], []])
  add({ ...open, name: 'Klupsko prvenstvo', status: '2', finish_onboarding: day(10), admins: [admin, organiser] }, [[], [], []])
  // Ten competitors wait here for two empty groups of four.
  const limited = add({ ...open, name: 'Liga rekreativaca', status: '3', boarding_type: 1, finish_onboarding: day(5), description: 'Za sve koji igraju jednom tjedno.' }, [[], []], [45, 46, 47, 48, 49, 50, 51, 52, 53, 54])
  limited.players_in_groups = 4
  add({ ...open, name: 'Mješoviti parovi', status: '3', is_doubles: true, boarding_type: 0, finish_onboarding: day(2) }, [[], []], pairIds.slice(19, 22))
  // The onboarding date is already three days past while the status is still '3', unlike in the
  // leagues above.
  add({ ...open, name: 'Jutarnja liga', status: '3', boarding_type: 0, finish_onboarding: day(-3) }, [[]], [55, 56, 57])
  add({ ...open, name: 'Liga snage', status: '1', admins: [admin, organiser] }, [[24, 25, 26, 27, 28, 29], []], [30, 31, 32, 33, 34])

  const before = add({ name: 'Večernja liga', status: '5', start_date: day(-110), finish_date: day(-8), admins: [admin, organiser] }, [[60, 61, 62, 63], [64, 65, 66, 67]])
  playPart(before, 1, 10)
  // The new cycle stays as it was created, without a start or matches, in contrast to the one in
  // `seedRunning`.
  createNextCycle(before)
}

function seedElo() {
  const { member, organiser } = account
  const elo: Partial<LeagueRow> = {
    classification: 'elo', playing_sets: 1, game_in_set: 1, last_set: '1', points: 1, points_loser: 1, points_match: null, move_up: 0, move_down: 0, finish_date: day(45),
  }
  // The pairings are positions in the group's competitor list, not ids: in the first league below,
  // [0, 8] is the member against 39. The group is the league's first, and each pairing gets its
  // own new match.
  const addMatches = (league: LeagueRow, pairings: [number, number][]) => {
    const [group] = groupsOf(league)
    for (const [i, sides] of pairings.entries()) {
      const game = games.add({
        group_id: group!.id,
        round_id: null,
        sides: sides.map(index => group!.competitors[index]!),
        is_surrendered: null,
        created_at: moment(),
      })
      // One match a day, ending three days ago: with 15 pairings the first was played 17 days ago.
      play(game, onDay(-2 - pairings.length + i, 17 + (i % 4)), { league_id: league.id })
    }
  }
  const singles = add(
    { ...elo, id: 644, name: 'ELO izazov', status: '4', start_date: day(-25), finish_date: day(3), admins: [organiser], description: 'Set do devet gemova. Izazovi koga želiš.' },
    [[member, 24, 25, 29, 31, 32, 36, 38, 39, 40]],
  )
  // Competitor 40 is at position 9, which none of the pairings below uses.
  groupsOf(singles)[0]!.uncounted = [40]
  addMatches(singles, [
    [0, 1], [2, 3], [4, 5], [6, 7], [0, 8],
    [1, 2], [3, 4], [5, 6], [7, 8], [1, 3],
    [0, 4], [2, 5], [6, 8], [1, 7], [3, 6],
  ])
  // Positions 0 and 1 are the member's two pairs, and 2 to 5 are the other four.
  const doubles = add({ ...elo, name: 'ELO parovi', status: '4', is_doubles: true, start_date: day(-20) }, [[pair.member, pair.memberSecond, ...pairIds.slice(15, 19)]])
  addMatches(doubles, [[0, 2], [3, 4], [1, 5], [2, 3]])

  add({ ...elo, name: 'ELO maraton', admins: [organiser] }, [[]])
  add({ ...elo, name: 'ELO pripreme', status: '1' }, [[41, 42, 43, 44, 45]])
  add({ ...elo, name: 'ELO otvoreno', type: 'open', status: '2', finish_onboarding: day(12) }, [[]])
  add({ ...elo, name: 'ELO ljestvica', type: 'open', status: '3', boarding_type: 0, finish_onboarding: day(8) }, [[46, 47, 48, 49]])
  const finished = add({ ...elo, name: 'ELO sprint', status: '5', start_date: day(-100), finish_date: day(-20), admins: [organiser] }, [[50, 51, 52, 53, 54]])
  addMatches(finished, [[0, 1], [2, 3], [1, 4]])
}

/** Finished leagues. The first one has no next cycle yet. */
function seedFinished() {
  const last = add({ name: 'Liga utorkom', status: '5', start_date: day(-90), finish_date: day(-5), admins: [account.organiser] }, [[24, 25, 26], [29, 31, 32, 35]])
  playPart(last, 1, 7)
  const names = ['Liga dvorana', 'Nedjeljna liga', 'Liga juniora', 'Liga žena', 'Liga prijatelja']
  // Five names over five years make 25 different titles. For i = 7 this is 'Liga juniora' of two
  // years ago, from 03-05 to 11-20. The fixed digits in the dates hold because the months stay
  // within 01 to 05 and 10 to 12. The three competitor ranges do not overlap, so nobody meets
  // themselves.
  for (let i = 0; i < 25; i++) {
    const year = now().getFullYear() - 1 - Math.floor(i / names.length)
    add({ name: `${names[i % names.length]} ${year}`, status: '5', start_date: `${year}-0${1 + (i % 5)}-05`, finish_date: `${year}-1${i % 3}-20` }, [[50 + (i % 8), 60 + (i % 8), 40 + (i % 8)]])
  }
}

/** Leagues of other clubs, shown in the portal. */
function seedElsewhere() {
  const names: Record<number, string[]> = {
    2: ['Splitska liga', 'ELO uz more', 'Uvala liga', 'Splitski izazov'],
    4: ['Liga luke', 'Riječki parovi', 'Kvarnerska liga', 'Riječki izazov'],
    5: ['Liga bastiona', 'ELO bastion', 'Barokna liga', 'Varaždinski ELO'],
  }
  for (const [id, [firstOpen, secondOpen, first, second]] of Object.entries(names)) {
    // Object keys arrive as strings, while the rows need a numeric club id.
    const club_id = Number(id)
    const members = memberIdsOf(club_id)
    // The dates shift with the club id: club 2 started 2 days ago and finishes in 22 days, club 5
    // started 5 days ago and finishes in 25.
    const elsewhere: Partial<LeagueRow> = { club_id, type: 'open', admins: [members[0]!], start_date: day(-club_id), finish_date: day(20 + club_id), finish_onboarding: day(2 * club_id) }
    add({ ...elsewhere, name: firstOpen!, status: '3' }, [[], []], members.slice(0, 3))
    // Club 4 shows a doubles league in this place, the other two clubs an ELO one.
    add({ ...elsewhere, name: secondOpen!, status: '3', ...(club_id === 4 ? { is_doubles: true } : { classification: 'elo' }) })
    playPart(add({ ...elsewhere, name: first!, status: '4' }, [members.slice(0, 4), members.slice(4, 8)]), 0.5)
    add({ ...elsewhere, name: second!, status: '4', classification: 'elo' }, [members.slice(8, 13)])
  }
}

export function seedLeagues() {
  // The live seed takes the first running singles pyramid league of club 1, so the order of these
  // calls affects which league it gets.
  seedMainLeague()
  seedRunning()
  seedPreparation()
  seedFinished()
  seedElsewhere()
  seedElo()
}
