// @vitest-environment node
import { readFileSync } from 'node:fs'
import { readSheet } from 'read-excel-file/node'
import writeXlsxFile from 'write-excel-file/node'
import { beforeEach, describe, expect, it, onTestFinished, vi } from 'vitest'
import { as } from './caller'
import { day, moment, onDay } from './clock'
import './resources'
import { seedAll } from './seed'
import { winnerOf } from './score'
import { account, wallets } from './tables/accounts'
import { pair, pairIds } from './seed/accounts'
import { bookings } from './tables/bookings'
import { court } from './seed/courts'
import { gamesOfRound } from './tables/games'
import { resultOf, type ResultRow } from './tables/results'
import { tournaments, tournamentScores, type TournamentRow } from './tables/tournaments'
import { roundsOf } from './tournaments'

// The tables are shared by all tests, which change rows in place, so the data is seeded before
// each one.
beforeEach(seedAll)

const member = as(account.member)
const admin = as(account.admin)
const organiser = as(account.organiser)
const people = (...ids: number[]) => ids.map(id => ({ id }))
/**
 * The `!` hides a missing tournament from the compiler: a wrong name only fails where the result
 * is used.
 */
const named = (name: string) => tournaments.first(tournament => tournament.name === name)!
/**
 * The games of round `n`, counted as in `at`: 0 is the first round, -1 the final and -2 the
 * semi-finals.
 */
const round = (cup: TournamentRow, n: number) => gamesOfRound(roundsOf(cup).at(n)!.id)
/**
 * Sends the sides in the game's order, so the first number of each set belongs to `sides[0]`. With
 * the default sets, 6:2 and 6:4, the first side wins. The ids of sides can be sent as players
 * because a user's id is also the id of their singles team.
 */
const enterResult = (caller: typeof member, game: { id: number; sides: number[] }, sets = [[6, 2], [6, 4]]) =>
  caller('POST v2/result', { json: { game_id: game.id, players: people(...game.sides), sets, tie_break: [], created_at: new Date().toISOString(), surface: {} } })

/**
 * The dates are relative to today, so the deadline is still ahead whenever the tests run.
 */
const settings = {
  name: 'Kup', access_level: 'open', status: '2', playing_sets: 2, game_in_set: 6, last_set: 'tie10', number_of_players: 4, cup_scoring: 250,
  application_deadline: day(3), active_from: day(4), active_to: day(9),
}

describe('tournaments', () => {
  it('players enter, are drawn, play, and get points at the end', async () => {
    const { data } = await admin('POST v2/tournament', { json: settings })
    const cup = tournaments.need(data.id)
    const path = `v2/tournament/${cup.id}`
    expect((await as(24)(`POST ${path}/user`, { json: { players: people(24) } })).status).toBe(403)
    // After this update players can enter; the same request was just refused with 403.
    await admin(`PUT ${path}`, { json: { id: cup.id, status: 3, boarding_type: 0 } })
    // Five players enter a draw of four, so 31, the last one, has to wait.
    for (const id of [24, 25, 28, 29, 31]) expect((await as(id)(`POST ${path}/user`, { json: { players: people(id) } })).status).toBe(200)
    // Refused in turn: entering twice, a pair in a singles tournament, and a draw by someone who
    // isn't an administrator.
    expect((await as(24)(`POST ${path}/user`, { json: { players: people(24) } })).status).toBe(409)
    expect((await member(`POST ${path}/user`, { json: { players: people(pair.member), type: 'team' } })).status).toBe(422)
    expect((await member(`GET ${path}/random`)).status).toBe(403)

    // 29 and 28 have already entered. When an administrator sends them again with a seed, they get
    // the seed and keep their place in the order of entry, so 31 stays last.
    await admin(`POST ${path}/user`, { json: { players: [{ id: 29, seed: 1 }] } })
    await admin(`POST ${path}/user`, { json: { players: [{ id: 28, seed: 2 }] } })
    await admin(`PUT ${path}`, { json: { id: cup.id, status: 1 } })
    // Although it is a GET request, this makes the draw and changes the games; so do `random` and
    // `strength`.
    expect((await admin(`GET ${path}/seed`)).status).toBe(200)
    const [first, second] = round(cup, 0)
    // The seeds are in different halves of the draw, and the fifth player is on the waiting list.
    expect([first!.sides[0], second!.sides.at(-1)]).toEqual([29, 28])
    expect(cup.competitors.at(-1)).toBe(31)
    expect([...first!.sides, ...second!.sides]).not.toContain(31)
    // Not even an administrator can remove a player who is in the draw.
    expect((await admin(`DELETE ${path}/user/29`, { json: { id: 29, player: true } })).status).toBe(409)

    await admin(`PUT ${path}`, { json: { id: cup.id, status: '4' } })
    // Once the tournament is running, it can't go back to an earlier status or switch between
    // singles and doubles.
    expect((await admin(`PUT ${path}`, { json: { id: cup.id, status: 1 } })).status).toBe(409)
    expect((await admin(`PUT ${path}`, { json: { id: cup.id, is_doubles: true } })).status).toBe(409)
    // The member isn't a side of this game and can't enter its result; the players below can.
    expect((await enterResult(member, first!)).status).toBe(403)
    // The first side loses 2:6 and 3:6, so 28, the second side, goes on to the final.
    expect((await enterResult(as(second!.sides[0]), second!, [[2, 6], [3, 6]])).status).toBe(200)
    const result = await enterResult(as(29), first!)
    const [final] = round(cup, 1)
    // The result with 28 was entered first, yet 28 is the second side: the place in the final
    // follows the draw, not the order of the results.
    expect(final!.sides).toEqual([29, 28])
    // A new draw or new games would discard matches that have been played.
    expect((await admin(`GET ${path}/random`)).status).toBe(409)
    expect((await admin(`PUT ${path}`, { json: { id: cup.id, createGames: true } })).status).toBe(409)

    // After a correction the other player goes on to the final, until the final is decided.
    await admin(`PUT v2/result/${result.data.id}`, { json: { id: result.data.id, sets: [[1, 6], [2, 6]], tie_break: [] } })
    expect(final!.sides).toEqual([first!.sides[1], 28])
    // 1 means that the first side surrendered, so 28 wins the final. From then on, the result of
    // the first round can't be deleted.
    await admin(`PUT v2/game/${final!.id}`, { json: { id: final!.id, is_surrendered: 1 } })
    expect((await admin(`DELETE v2/result/${result.data.id}`)).status).toBe(409)

    await admin(`PUT ${path}`, { json: { id: cup.id, status: '5', createGames: true } })
    const { data: finished } = await member(`GET ${path}?include=players`)
    // Player id to `pivot`, which holds the player's final status and points.
    const scores = Object.fromEntries(finished.players.map(({ id, pivot }: { id: number; pivot: object }) => [id, pivot]))
    expect(finished.winner_user.id).toBe(28)
    expect(scores[28]).toMatchObject({ final_status: '*', final_score: 250 })
    // Lost in the second of two rounds. The points fall by the same factor with each place: 250,
    // then 250 × 0.6 = 150, then 150 × 0.6 = 90.
    expect(scores[first!.sides[1]!]).toMatchObject({ final_status: '2/2', final_score: 150 })
    // A null status alone doesn't show who played: 29 lost in the first round and has points,
    // while 31 never got into the draw and has none.
    expect(scores[29]).toMatchObject({ final_status: null, final_score: 90 })
    expect(scores[31]).toMatchObject({ final_status: null, final_score: null })

    // The points count from today, not from the planned end. The player on the waiting list gets none.
    const { data: ranked } = await member(`GET v2/tournament_ranking?include=tournament_scores,tournament_scores.tournament&filter[final_between]=${day()},${day(1)}`)
    // `tournament` is null when the tournament was deleted, hence the `?.` below.
    type Ranked = { id: number; tournament_scores: { tournament: { name: string } | null }[] }
    const rankedIds = (ranked as Ranked[])
      .filter(row => row.tournament_scores.some(({ tournament }) => tournament?.name === settings.name))
      .map(({ id }) => id)
    // Without a comparator, `sort` compares the ids as text, which is enough here because all have
    // two digits.
    expect(rankedIds.sort()).toEqual([24, 25, 28, 29])

    // A finished tournament can't be reopened.
    for (const status of [1, 3, 4]) expect((await admin(`PUT ${path}`, { json: { id: cup.id, status } })).status).toBe(409)
    expect(cup.status).toBe('5')
  })

  it.each(['Kup grada', 'Kup parova'])('an administrator corrects the final of the finished tournament %s, and its sides swap their positions and points', async name => {
    const cup = named(name)
    await admin(`PUT v2/tournament/${cup.id}`, { json: { id: cup.id, status: '5' } })
    // The result of the first game in a round. For -1 that is the final, for -2 one of the
    // semi-finals.
    const resultIn = (n: number) => resultOf(round(cup, n)[0]!.id)!
    const [semiFinal, final] = [resultIn(-2), resultIn(-1)]
    const scores = () => tournamentScores.where(({ tournament_id }) => tournament_id === cup.id)
    // Copies the values out of the rows into new arrays, so `before` keeps the old places even if
    // a correction changes the rows in place.
    const places = () => Object.fromEntries(scores().map(score => [score.team_id, [score.final_status, score.final_score, score.ended]]))
    const before = places()
    // `winnerOf` gives the index of the winning side, 0 or 1, and `lost` is the other index.
    const won = winnerOf(final)!
    const lost = won ? 0 : 1
    const [winner, finalist] = [final.sides[won]!, final.sides[lost]!]
    expect(before[winner]).toEqual(['*', cup.cup_scoring, expect.any(String)])

    // Builds a score in which the given side wins both sets: 6:2 and 6:3 for side 0, or 2:6 and
    // 3:6 for side 1. A different `games` changes the score but not the winner.
    const correct = ({ id }: ResultRow, winningSide: 0 | 1, games = 6) =>
      admin(`PUT v2/result/${id}`, { json: { id, sets: winningSide ? [[2, games], [3, games]] : [[games, 2], [games, 3]], tie_break: [] } })
    // The second correction only changes the score.
    for (const games of [6, 7]) {
      expect((await correct(final, lost, games)).status).toBe(200)
      // Both passes expect the same places. If the second correction swapped them again, the old
      // winner would be back and this would fail.
      expect(places()).toEqual({ ...before, [winner]: before[finalist], [finalist]: before[winner] })
    }
    expect((await member(`GET v2/tournament/${cup.id}`)).data.winner_user.id).toBe(finalist)
    await correct(final, won)
    expect(places()).toEqual(before)

    // In a finished tournament the final can be corrected but not deleted, and a semi-final can't
    // get another winner, because that would change who played the final.
    expect((await admin(`DELETE v2/result/${final.id}`)).status).toBe(409)
    expect((await correct(semiFinal, winnerOf(semiFinal) ? 0 : 1)).status).toBe(409)
    expect(places()).toEqual(before)
    // One row for each competitor: the corrections changed the rows and added none.
    expect(scores()).toHaveLength(cup.competitors.length)
  })

  it('the best players have no opponent in the first round, and an administrator sends them to the next one', async () => {
    const cup = named('Kup rekreativaca')
    const path = `v2/tournament/${cup.id}`
    // Refused until the next request sets the size of the draw and creates the games.
    expect((await admin(`GET ${path}/strength`)).status).toBe(422)
    await admin(`PUT ${path}`, { json: { id: cup.id, number_of_players: 8, createGames: true } })
    await admin(`GET ${path}/strength`)
    // Four games have room for eight, but only 1 + 2 + 2 + 1 = 6 players are drawn, so the first
    // and last games have one side each.
    expect(round(cup, 0).map(({ sides }) => sides.length)).toEqual([1, 2, 2, 1])
    const [bye] = round(cup, 0)
    // A player without an opponent doesn't go on automatically: the next round stays empty until
    // the missing side is marked as surrendered.
    expect(round(cup, 1)[0]!.sides).toEqual([])
    const surrender = (is_surrendered: number) => admin(`PUT v2/game/${bye!.id}`, { json: { id: bye!.id, is_surrendered } })
    // 1 would mean that the only player surrendered, leaving nobody to go on. 2 stands for the
    // missing second side, and 0 takes the decision back, which also empties the place in the next
    // round.
    expect((await surrender(1)).status).toBe(422)
    await surrender(2)
    expect(round(cup, 1)[0]!.sides).toEqual(bye!.sides)
    await surrender(0)
    expect(round(cup, 1)[0]!.sides).toEqual([])
  })

  it('an organiser imports the players of a finished league, and can put each player into a round only once', async () => {
    const cup = named('Liga utorkom — Turnir')
    await organiser(`GET v2/tournament/${cup.id}/import/${cup.league_id}`)
    // In the order of the groups and their final tables.
    expect(cup.competitors).toEqual([24, 26, 25, 29, 31, 35, 32])
    await organiser(`PUT v2/tournament/${cup.id}`, { json: { id: cup.id, number_of_players: 8, createGames: true } })
    const [first, second] = round(cup, 0)
    // Replaces the sides of a game by hand, without a draw.
    const setSides = (id: number, ...sides: number[]) => organiser(`POST v2/game/${id}/user`, { json: { players: people(...sides) } })
    expect((await setSides(first!.id, 24, 25)).status).toBe(200)
    // 24 is already in the first game of this round.
    expect((await setSides(second!.id, 24)).status).toBe(409)
  })

  it('a player on the waiting list can leave a running tournament, and one in the draw can’t', async () => {
    // The deadline was yesterday, but that doesn't stop an administrator from adding players.
    const { data } = await admin('POST v2/tournament', { json: { ...settings, application_deadline: day(-1) } })
    const cup = tournaments.need(data.id)
    const path = `v2/tournament/${cup.id}`
    await admin(`POST ${path}/user`, { json: { players: people(24, 25, 28, 29) } })
    await admin(`GET ${path}/random`)
    await admin(`PUT ${path}`, { json: { id: cup.id, status: '4' } })
    // The draw has four places and all are taken, so 31 comes fifth and is on the waiting list,
    // even though the tournament is running.
    expect((await as(31)(`POST ${path}/user`, { json: { players: people(31) } })).status).toBe(200)
    expect((await as(31)(`DELETE ${path}/user/31`, { json: { id: 31, player: true } })).status).toBe(204)
    expect((await as(24)(`DELETE ${path}/user/24`, { json: { id: 24, player: true } })).status).toBe(409)
    expect(cup.competitors).toEqual([24, 25, 28, 29])
  })

  it('the sides of a match pay for its court once they are known', async () => {
    const { data } = await admin('POST v2/tournament', { json: settings })
    const cup = tournaments.need(data.id)
    const path = `v2/tournament/${cup.id}`
    await admin(`POST ${path}/user`, { json: { players: people(24, 25, 28, 29) } })
    await admin(`GET ${path}/random`)
    await admin(`PUT ${path}`, { json: { id: cup.id, status: '4' } })
    const [[first, second], [final]] = [round(cup, 0), round(cup, 1)]
    // Books a court for the final before its sides are known, so the booking starts without sides
    // and prices.
    const { data: made } = await admin('POST v2/reservation', { json: { court_id: court.clay, date: day(5), times: [{ time: 1000 }], group: {}, game: String(final!.id) } })
    const booking = bookings.need(made.id)
    const sidesAndPrices = () => [booking.sides, booking.prices]
    const half = booking.total / 2
    // With a free court, the comparisons of prices and wallet amounts below would prove nothing.
    expect(half).toBeGreaterThan(0)
    expect(sidesAndPrices()).toEqual([[], []])

    const { data: result } = await enterResult(admin, first!)
    // One finalist is known, but the booking gets its sides and prices only when both are.
    expect(sidesAndPrices()).toEqual([[], []])
    await enterResult(admin, second!)
    expect(sidesAndPrices()).toEqual([[first!.sides[0], second!.sides[0]], [half, half]])

    // A player who loses after a correction gets their payment back.
    const [winner, loser] = first!.sides as [number, number]
    const wallet = wallets.first(({ owner_id, club_id }) => owner_id === winner && club_id === 1)
      ?? wallets.add({ owner_id: winner, club_id: 1, amount: 0 })
    // Takes the number out before the payments, since `wallet` is the row whose amount they
    // change.
    const { amount } = wallet
    // The winner pays from the wallet and the other finalist in cash, so only half of the total
    // leaves the wallet.
    for (const player of [winner, second!.sides[0]!]) await admin(`POST v2/reservation/${booking.id}/payment`, { json: { player: { id: player }, cash: player !== winner } })
    expect([wallet.amount, booking.is_paid]).toEqual([amount - half, true])
    await admin(`PUT v2/result/${result.id}`, { json: { id: result.id, sets: [[1, 6], [2, 6]], tie_break: [] } })
    // The correction refunds the wallet and puts the other player into the booking at the same
    // price. As that player hasn't paid, the booking is unpaid again.
    expect([wallet.amount, booking.is_paid, ...sidesAndPrices()]).toEqual([amount, false, [loser, second!.sides[0]], [half, half]])

    // Moves the booking to yesterday. Another correction still changes the sides of the final, but
    // a past booking keeps the sides it had.
    booking.from = moment(onDay(-1, 10))
    await admin(`PUT v2/result/${result.id}`, { json: { id: result.id, sets: [[6, 1], [6, 2]], tie_break: [] } })
    expect([final!.sides[0], booking.sides[0]]).toEqual([winner, loser])
  })

  it('an administrator adds players from a spreadsheet', async () => {
    const cup = named('Masters kluba')
    // Takes the example rows from the second sheet of the template that users get and writes them
    // to a new file, so the test also shows that the examples can be imported.
    const examples = await readSheet(readFileSync('public/BulkPlayerRegistration.xlsx'), 2)
    const file = new File([new Uint8Array(await writeXlsxFile(examples as string[][]).toBuffer())], 'players.xlsx')
    expect((await admin('POST v2/import/users', { form: { file, tournament: String(cup.id) } })).status).toBe(204)
    expect(cup.competitors).toHaveLength(3)
    // The same file is refused for a doubles tournament.
    expect((await admin('POST v2/import/users', { form: { file, tournament: String(named('Kup parova').id) } })).status).toBe(422)
  })

  it('players can’t enter after the deadline or when it is full, and only pairs can enter doubles', async () => {
    const enter = (name: string, id: number) => member(`POST v2/tournament/${named(name).id}/user`, { json: { players: people(id) } })
    expect((await enter('Jutarnji turnir', account.member)).status).toBe(422)
    expect((await enter('Kup osmorice', account.member)).status).toBe(409)
    // 0 means that no size was chosen, so the tournament is no longer full.
    await admin(`PUT v2/tournament/${named('Kup osmorice').id}`, { json: { number_of_players: 0 } })
    expect((await enter('Kup osmorice', account.member)).status).toBe(200)
    expect((await enter('Otvoreni turnir parova', account.member)).status).toBe(422)
    // This pair isn't the member's own, hence 403 and not 422 as for a single player.
    expect((await enter('Otvoreni turnir parova', pairIds[5]!)).status).toBe(403)
    expect((await enter('Otvoreni turnir parova', pair.member)).status).toBe(200)
  })

  it('players can enter until midnight of the deadline in the club’s time zone', async () => {
    // Only `Date` is faked. With fake timers as well, a request that waits for one could hang.
    vi.useFakeTimers({ toFake: ['Date'], now: onDay(0, 23, 59) })
    // Registered right away, so the real clock comes back even if an expectation fails.
    onTestFinished(() => void vi.useRealTimers())
    const cup = named('Otvoreno prvenstvo')
    cup.application_deadline = day()
    const enter = (id: number) => as(id)(`POST v2/tournament/${cup.id}/user`, { json: { players: people(id) } })
    expect((await enter(25)).status).toBe(200)
    // Two minutes later it is the next day, and the deadline has passed.
    vi.setSystemTime(onDay(1, 0, 1))
    expect((await enter(26)).status).toBe(422)
  })
})

it('the ranking sums up the points of a period, including those of deleted tournaments', async () => {
  const ranking = async (query: string) => (await member(`GET v2/tournament_ranking?include=tournament_scores,tournament_scores.tournament&filter[club]=1&${query}`)).data
  const all = await ranking('filter[number_of_players]=1')
  const totals = all.map((row: { tournament_total_score: number }) => row.tournament_total_score)
  // Sorts a copy, because `sort` works in place and would otherwise compare the list with itself.
  expect(totals).toEqual([...totals].sort((a, b) => b - a))
  const [row] = await ranking('filter[team]=31')
  const total = row.tournament_scores.reduce((sum: number, { final_score }: { final_score: number }) => sum + final_score, 0)
  expect(row.tournament_total_score).toBe(total)
  // Points stay when a tournament is deleted, and can be recognised by their null `tournament`.
  // The expected numbers depend on the seeded data.
  const deleted = (await ranking('filter[number_of_players]=1')).flatMap((team: { tournament_scores: { tournament: unknown }[] }) => team.tournament_scores).filter(({ tournament }: { tournament: unknown }) => !tournament)
  expect(deleted).toHaveLength(4)
  expect(await ranking(`filter[final_between]=${day(-3)},${day(1)}&filter[number_of_players]=1`)).toHaveLength(8)
})
