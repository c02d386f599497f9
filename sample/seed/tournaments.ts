/*
 * Creates tournaments in stages from preparation to finished, with brackets, results and threads.
 * `add` inserts a tournament and opens its thread; a draw then fills the first round, and `play`
 * or `surrender` settles a match and calls `advance`, which leads to the next round. Rounds
 * therefore have to be settled in order. Scores, pairings and dates are derived from ids, lists
 * and day offsets. Accounts, bookings and leagues belong in their tables first, since the cups
 * refer to them.
 */
import { day, dayOf, hoursFromNow, moment, now, onDay } from '../clock'
import { account, teams, users } from '../tables/accounts'
import { bookings } from '../tables/bookings'
import { documents } from '../tables/documents'
import { gamesOfRound, type GameRow } from '../tables/games'
import { leagues } from '../tables/leagues'
import { threads } from '../tables/threads'
import { plainTournament, tournaments, type TournamentRow } from '../tables/tournaments'
import { openThread } from '../threads'
import { advance, buildBracket, clearBracket, draw, roundsOf, saveScores, updateThread } from '../tournaments'
import { memberIds, memberIdsOf, pairIds } from './accounts'
import { book } from './calendar'
import { court } from './courts'
import { pdfOf } from './documents'
import { addResult } from './results'
import { addMessage } from './threads'

/**
 * `thread_id` follows `fields`, so a tournament gets a newly opened thread whatever is passed in.
 * `updateThread` works on the stored row and so comes afterwards.
 */
function add(fields: Partial<TournamentRow> & { name: string }) {
  const tournament = tournaments.add({
    ...plainTournament(),
    application_deadline: day(-20),
    active_from: day(-14),
    active_to: day(14),
    created_at: moment(onDay(-40)),
    ...fields,
    thread_id: openThread(fields.name, [], fields.club_id ?? 1).id,
  })
  updateThread(tournament)
  return tournament
}

/** Fills the first round with these pairings. */
const drawAsListed = (tournament: TournamentRow, sides: number[][]) => {
  // The games have to exist before sides can be put in. Games beyond the end of the list get no
  // sides.
  buildBracket(tournament)
  for (const [i, game] of firstRound(tournament).entries()) game.sides = sides[i] ?? []
}

const roundGames = (tournament: TournamentRow, round: number) => gamesOfRound(roundsOf(tournament)[round]!.id)
const firstRound = (tournament: TournamentRow) => roundGames(tournament, 0)

const scores = ['6:4 6:3', '7:6(7:4) 6:4', '6:4 4:6 10:8', '6:2 6:1', '3:6 6:4 10:7', '6:3 7:5']
const swapSides = (score: string) => score.replace(/(\d+):(\d+)/g, '$2:$1')

/** Adds a result. The first side wins, unless the second one is the favourite. */
function play(game: GameRow, at: Date, { favourite = 0, ...more }: Partial<Parameters<typeof addResult>[0]> & { favourite?: number } = {}) {
  // 5 and 6 share no divisor, so six consecutive game ids use all six scores. Game 7 takes 35 % 6
  // = 5, which is "6:3 7:5".
  const score = scores[(game.id * 5) % scores.length]!
  // `more` comes last and can replace the score, the confirmation or the club. The result is
  // stored before `advance` runs.
  addResult({ sides: game.sides, score: game.sides[1] === favourite ? swapSides(score) : score, at, game_id: game.id, ...more })
  advance(game)
}

/** Ends a match without a result. Also used for competitors without an opponent, who go on to the next round. */
function surrender(game: GameRow, code: 1 | 2 | 3) {
  game.is_surrendered = code
  advance(game)
}

/** Adds results for all rounds except the last `roundsLeft`. The final was `lastDaysAgo` days ago. */
function playRounds(tournament: TournamentRow, lastDaysAgo: number, { favourite = 0, roundsLeft = 0 } = {}) {
  const rounds = roundsOf(tournament)
  for (const [round, { id }] of rounds.slice(0, rounds.length - roundsLeft).entries()) {
    // Rounds lie two days apart: with three rounds and a final 2 days ago, they are played 6, 4
    // and 2 days ago.
    const at = onDay(-lastDaysAgo - 2 * (rounds.length - 1 - round), 17)
    // Read inside the loop, because the sides of this round depend on `advance` having run for the
    // previous one. A game with one side is settled with code 2, and one without sides is skipped.
    for (const game of gamesOfRound(id)) {
      if (game.sides.length === 2) play(game, at, { favourite, club_id: tournament.club_id })
      else if (game.sides.length) surrender(game, 2)
    }
  }
}

/**
 * An odd count leaves a last group of one: [1, 2, 3] becomes [[1, 2], [3]].
 */
const pairs = (ids: number[]) => Array.from({ length: Math.ceil(ids.length / 2) }, (_, i) => ids.slice(2 * i, 2 * i + 2))
/**
 * Passed to `draw` to keep the ids in the order listed.
 */
const inOrder = (ids: number[]) => ids

/** The main tournament, with all possible states of a match. */
function seedMainCup() {
  const { member, organiser } = account
  // One array per first-round game. 47 has no opponent, so there are 15 competitors for 16 places.
  const sides = [[member, 29], [38, 39], [40, 41], [42, 43], [44, 46], [47], [48, 49], [52, 53]]
  const cup = add({
    name: 'Klupski kup',
    access_level: 'open',
    status: '4',
    number_of_players: 16,
    cup_scoring: 500,
    price: 20,
    active_from: day(-6),
    active_to: day(12),
    competitors: sides.flat(),
    seeds: { [member]: 1, 52: 2 },
    admins: [organiser],
    description: 'Igra se na zemlji, loptice osigurava klub. Dogovorite termin sa suparnikom najkasnije dva dana prije roka.',
  })
  drawAsListed(cup, sides)
  const [own, second, third, fourth, fifth, alone, cancelled, last] = firstRound(cup)
  // The second side has confirmed and `member` has not, so `addResult` gives no points yet.
  play(own!, hoursFromNow(-4), { verified_at: null, confirmed: [0, 1], score: '6:3 6:4' })
  for (const [i, game] of [second!, third!, last!].entries()) play(game, onDay(-4 + i, 17))
  surrender(fourth!, 1)
  surrender(fifth!, 2)
  surrender(alone!, 2)
  surrender(cancelled!, 3)

  // Taken after the first round is settled, because the booking and its creator below are set from
  // the sides of this game.
  const next = roundGames(cup, 1)[1]!
  const isFree = ({ sides: others, type, game_id, from, deleted_at }: (typeof bookings.rows)[number]) =>
    dayOf(from) === day() && from > moment() && !game_id && !deleted_at && type === 'players' && others.length === 2 && !others.includes(member)
  // Takes over the last booking later today between two other players, or makes a new one for
  // 20:00 if there is none. Either way its sides, creator and game are then set to those of the
  // match.
  const booking = bookings.where(isFree).at(-1) ?? book(court.hard, onDay(0, 20), { sides: next.sides, earliest: now() })
  Object.assign(booking, { sides: next.sides, created_by_id: next.sides[0], game_id: next.id })

  const thread = threads.need(cup.thread_id!)
  const talk = ['Ždrijeb je objavljen, sretno svima!', 'Kad možeš igrati?', 'U četvrtak navečer.', 'Može, rezerviram teren 1.', 'Tko gleda finale?']
  // Every 5 hours from 150 to 30 hours ago. Speakers and lines both cycle by five, so each speaker
  // repeats the same line.
  for (let i = 0; i < 25; i++) addMessage(thread, [organiser, 38, member, 40, 52][i % 5]!, 150 - 5 * i, talk[i % talk.length]!)
}

function seedRunning() {
  const allMembers = [...memberIds, ...[2, 3, 4, 5].flatMap(memberIdsOf)].filter(id => teams.get(id))
  // At most 122 competitors for 128 places, so some places in the first round remain empty.
  const large = add({ name: 'Prvenstvo regije', access_level: 'open', status: '4', number_of_players: 128, cup_scoring: 1000, active_from: day(-1), active_to: day(40), competitors: allMembers.slice(4, 126) })
  draw(large, inOrder)

  const doubles = add({ name: 'Kup parova', status: '4', is_doubles: true, number_of_players: 4, cup_scoring: 125, competitors: pairIds.slice(10, 14), active_to: day(1) })
  drawAsListed(doubles, pairs(doubles.competitors))
  // Both rounds are played, the final yesterday, but unlike in `addFinished` the status stays '4'
  // and no scores are saved.
  playRounds(doubles, 1)
}

function seedPreparation() {
  const { admin, organiser } = account
  const upcoming: Partial<TournamentRow> = { active_from: day(14), active_to: day(28), application_deadline: day(7) }
  add({ ...upcoming, name: 'Masters kluba', number_of_players: 16, admins: [admin, organiser] })
  add({ ...upcoming, name: 'Mali kup', access_level: 'open', status: '2', number_of_players: 8, admins: [admin, organiser] })

  const open: Partial<TournamentRow> = { ...upcoming, access_level: 'open', status: '3', boarding_type: 0 }
  const championship = add({ ...open, name: 'Otvoreno prvenstvo', number_of_players: 16, price: 15, cup_scoring: 250, competitors: [24, 31, 35, 44, 58], admins: [admin, organiser] })
  documents.add({
    league_id: null, tournament_id: championship.id, title: 'Propozicije', name: 'propozicije.pdf', type: 'application/pdf',
    bytes: pdfOf('Otvoreno prvenstvo', 'Propozicije', '', 'Igra se na dva dobivena seta.', 'Kotizacija: 15 EUR.'),
  })
  add({ ...open, name: 'Otvoreni turnir parova', is_doubles: true, number_of_players: 8, competitors: pairIds.slice(19, 22) })
  // Ten competitors for eight places.
  add({ ...open, name: 'Kup osmorice', boarding_type: 1, number_of_players: 8, competitors: [45, 46, 47, 48, 49, 50, 51, 52, 53, 54] })
  // The deadline passed two days ago with three of eight places taken.
  add({ ...open, name: 'Jutarnji turnir', number_of_players: 8, application_deadline: day(-2), competitors: [55, 56, 57] })

  const drawn: Partial<TournamentRow> = { ...upcoming, status: '1', application_deadline: day(-1), admins: [admin, organiser] }
  add({ ...drawn, name: 'Kup rekreativaca', access_level: 'open', competitors: [60, 61, 62, 63, 64, 65] })
  const half = add({ ...drawn, name: 'Kup dvorane', number_of_players: 8, competitors: [66, 67, 68, 69, 70, 71, 24, 25], seeds: { 66: 1, 67: 2 } })
  // Half of the draw: two games have sides, the other two stay empty, and four of the eight
  // competitors are not placed.
  drawAsListed(half, [[66, 69], [68, 70]])
  // If no league has this name, the tournament below is added with a null `league_id`.
  const league = leagues.first(({ name }) => name === 'Liga utorkom')
  add({ ...drawn, name: 'Liga utorkom — Turnir', league_id: league?.id ?? null })
}

/** Finished tournaments of this year and the last, with points. */
function seedFinished() {
  const { member } = account
  const addFinished = (
    fields: Partial<TournamentRow> & { name: string },
    ended: string,
    ids: number[],
    options: { favourite?: number; finalBy?: 1 } = {},
  ) => {
    const daysAgo = Math.round((Date.parse(day()) - Date.parse(ended)) / 86_400_000)
    // The bracket size is the next power of two: 30 competitors give 32 places.
    const cup = add({ access_level: 'open', status: '4', active_from: day(-daysAgo - 14), active_to: ended, ...fields, competitors: ids, number_of_players: 2 ** Math.ceil(Math.log2(ids.length)) })
    draw(cup, inOrder)
    playRounds(cup, daysAgo, { favourite: options.favourite, roundsLeft: options.finalBy ? 1 : 0 })
    // Comes after `playRounds`, because the final gets its sides from the semi-finals.
    if (options.finalBy) surrender(roundGames(cup, roundsOf(cup).length - 1)[0]!, options.finalBy)
    cup.status = '5'
    saveScores(cup)
    return cup
  }
  const lastYear = (monthAndDay: string) => `${now().getFullYear() - 1}-${monthAndDay}`

  addFinished({ name: 'Ljetni maraton', cup_scoring: 1000 }, lastYear('07-12'), [...memberIds.slice(12, 14), ...memberIds.slice(19, 47)])
  const deleted = addFinished({ name: 'Obrisani turnir', cup_scoring: 125 }, lastYear('09-20'), [31, 32, 35, 36])
  addFinished({ name: 'Turnir parova', is_doubles: true, cup_scoring: 250 }, lastYear('10-03'), pairIds.slice(8, 24))
  // The bracket is cleared while the tournament is still in its table; the removal comes last.
  clearBracket(deleted)
  tournaments.remove(deleted.id)

  addFinished({ name: 'Memorijal parova', is_doubles: true, cup_scoring: 500 }, day(-25), pairIds.slice(12, 20), { finalBy: 1 })
  addFinished({ name: 'Noćni kup' }, day(-18), [member, 55, 56, 57], { favourite: member })
  const city = addFinished({ name: 'Kup grada', cup_scoring: 250 }, day(-2), [31, 58, 59, 35, member, 36, 60, 61], { favourite: 31 })
  city.winner = { description: 'Finale pred punim tribinama', image: users.need(31).image }
}

/** Tournaments of other clubs, shown in the portal. */
function seedElsewhere() {
  const names: Record<number, string[]> = {
    2: ['Splitski kup', 'Morski parovi', 'Kup uvale', 'Kup marine'],
    4: ['Kup luke', 'Parovi Kvarnera', 'Kvarner Open', 'Riječki kup'],
    5: ['Turnir bastiona', '', 'Barokni kup', ''],
  }
  // Each cup takes six other members of club 3, starting at positions 0, 6 and 12. The first is
  // drawn but not played; the others have finished one of three rounds, 5 days ago.
  for (const [i, name] of ['Drava Open 125', 'Drava Open 250', 'Drava Open 500'].entries()) {
    const cup = add({ club_id: 3, name, access_level: 'open', status: '4', number_of_players: 8, cup_scoring: [125, 250, 500][i]!, competitors: memberIdsOf(3).slice(6 * i, 6 * i + 6) })
    draw(cup, inOrder)
    if (i) playRounds(cup, 1, { roundsLeft: 2 })
  }
  for (const [id, [firstOpen, doubles, first, second]] of Object.entries(names)) {
    // Object keys are strings, so the club id has to become a number again.
    const club_id = Number(id)
    const members = memberIdsOf(club_id)
    // The dates vary by club: club 2 has its deadline in 2 days and ends in 12, club 5 in 5 and
    // 15.
    const elsewhere: Partial<TournamentRow> = { club_id, access_level: 'open', admins: [members[0]!], number_of_players: 8, active_from: day(10), active_to: day(10 + club_id), application_deadline: day(club_id) }
    add({ ...elsewhere, name: firstOpen!, status: '3', competitors: members.slice(0, club_id) })
    if (doubles) add({ ...elsewhere, name: doubles, status: '3', is_doubles: true, price: 10 })
    const cup = add({ ...elsewhere, name: first!, status: '4', active_from: day(-5), competitors: members.slice(0, 8), cup_scoring: 250 })
    draw(cup, inOrder)
    // Quarter-finals were 5 days ago and semi-finals 3 days ago; the final is still open.
    playRounds(cup, 1, { roundsLeft: 1 })
    // A club without a fourth name gets no second running cup.
    if (!second) continue
    const other = add({ ...elsewhere, name: second, status: '4', active_from: day(-2), competitors: members.slice(8, 15) })
    draw(other, inOrder)
  }
}

export function seedTournaments() {
  seedMainCup()
  seedRunning()
  seedPreparation()
  seedFinished()
  seedElsewhere()
}
