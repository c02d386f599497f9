// @vitest-environment node
import { beforeEach, describe, expect, it } from 'vitest'
import { as, visitor } from './caller'
import { hoursFromNow, moment } from './clock'
import { seedAll } from './seed'
import { account, teams } from './tables/accounts'
import { pair, pairIds } from './seed/accounts'
import { games } from './tables/games'
import { matchCount } from './seed/results'
import { resultOf, results } from './tables/results'

const member = as(account.member)
const opponent = 40
/**
 * A valid body that the first side wins by two sets to one: 7-6, 4-6, 10-8. Sets that weren't
 * played are 0-0, and `tie_break` follows the order of the sets, so 7-4 belongs to the 7-6. `more`
 * replaces whole properties, which lets a test spoil just one of them.
 */
const entry = (more: object = {}) => ({
  created_at: new Date().toISOString(), verified: null, points: 0, surface: {},
  sets: [[7, 6], [4, 6], [10, 8], [0, 0], [0, 0]], tie_break: [[7, 4], [0, 0], [0, 0], [0, 0], [0, 0]],
  players: [{ id: account.member }, { id: opponent }], ...more,
})
/**
 * Reads the tables anew on each call, so a test must keep the earlier values itself. The order is
 * member, then opponent.
 */
const ratings = () => [account.member, opponent].map(id => teams.need(id).club_ratings[1]!)
const createResult = async (more?: object) => (await member('POST v2/result', { json: entry(more) })).data

// The tests change shared tables and count exact totals, so each starts from the seeded data.
beforeEach(seedAll)

describe('results', () => {
  it('a player enters a result, and the ratings change when the opponent confirms it', async () => {
    const before = ratings()
    const { id, ...entered } = await createResult()
    // `winner` is the index of the side. Entering a result confirms it for the player's own side,
    // so only the opponent's is still open.
    expect(entered).toMatchObject({
      winner: 0,
      verified: null,
      points: 0,
      players: [{ pivot: { verified: 1 } }, { pivot: { verified: 0 } }],
    })
    expect((await as(opponent)('GET v2/notification?filter[read]=unread')).data.data[0]).toMatchObject({ data: { link: `/result/${id}` } })
    // The player who entered the result can't confirm it for the other side.
    expect((await member(`GET v2/result/${id}/verify`)).status).toBe(403)
    const { data } = await as(opponent)(`GET v2/result/${id}/verify`)
    expect(data).toMatchObject({ verified: 1, players: [{ pivot: { verified: 1 } }, { pivot: { verified: 1 } }] })
    // One side gains what the other loses: with 12 points the ratings become `before[0] + 12` and
    // `before[1] - 12`. They are fractions, hence the comparison with a tolerance.
    expect(ratings()).toEqual([before[0]! + data.points, before[1]! - data.points].map(points => expect.closeTo(points, 5)))
    expect((await as(opponent)(`GET v2/result/${id}/verify`)).status).toBe(409)

    // Both sets now go to the opponent, so the winner changes from 0 to 1. The two sets come back
    // filled up to five.
    const corrected = await as(account.admin)(`PUT v2/result/${id}`, { json: { id, sets: [[4, 6], [3, 6]], tie_break: [] } })
    expect(corrected.data).toMatchObject({ winner: 1, sets: [[4, 6], [3, 6], [0, 0], [0, 0], [0, 0]] })
    // The opponent had lost points by the first version. Ending above the start shows that the
    // correction took those back as well as awarding new ones.
    expect(ratings()[1]).toBeGreaterThan(before[1]!)
    await as(account.admin)(`DELETE v2/result/${id}`)
    // Deleting a confirmed result also undoes its effect on the ratings.
    expect(ratings()).toEqual(before.map(points => expect.closeTo(points, 5)))
  })

  it('a player disputes a result, which deletes it', async () => {
    const { id } = await createResult()
    expect((await as(50)(`GET v2/result/${id}/dispute`)).status).toBe(403)
    expect((await as(opponent)(`GET v2/result/${id}/dispute`)).status).toBe(200)
    expect((await visitor(`GET v2/result/${id}`)).status).toBe(404)
  })

  it('a result is confirmed automatically after a day, unless a player isn’t a member', async () => {
    const unconfirmed = await createResult()
    const withNonMember = await createResult({ players: [{ id: account.member }, { id: account.other }] })
    // Played 50 hours ago but entered just now. It stays unconfirmed, because the day counts from
    // the request for confirmation and not from `created_at`.
    const enteredLate = await createResult({ created_at: hoursFromNow(-50).toISOString() })
    // Moves the request back 25 hours, just past the limit. The second result stays open all the
    // same, because one of its players isn't a member.
    for (const { id } of [unconfirmed, withNonMember]) results.need(id).confirmation_requested_at = moment(hoursFromNow(-25))
    expect((await member(`GET v2/result/${enteredLate.id}`)).data.verified).toBeNull()
    expect((await member(`GET v2/result/${unconfirmed.id}`)).data.verified).toBe(1)
    expect((await member(`GET v2/result/${withNonMember.id}`)).data).toMatchObject({ verified: null, non_member: true })
  })

  // Each case spoils one property of a valid entry, so the 422 comes from that alone. In the
  // first, 6-4 and 4-6 leave one set each and no winner.
  it.each([
    ['an equal number of sets', { sets: [[6, 4], [4, 6]] }],
    ['one side only', { players: [{ id: account.member }] }],
    ['the same side twice', { players: [{ id: account.member }, { id: account.member }] }],
    ['a pair against its own player', { players: [{ id: account.member }, { id: pair.member }] }],
  ])('a result with %s is not saved', async (_name, more) => {
    expect((await member('POST v2/result', { json: entry(more) })).status).toBe(422)
  })

  it('a match takes one result, and only from its own sides', async () => {
    const game = games.first(({ id, sides }) => sides[0] === account.member && !resultOf(id))!
    // The default opponent isn't a side of this game, so the entry is refused until the players
    // are the game's own.
    expect((await member('POST v2/result', { json: entry({ game_id: game.id }) })).status).toBe(422)
    const players = game.sides.map(id => ({ id }))
    const { data } = await member('POST v2/result', { json: entry({ game_id: game.id, players }) })
    expect((await member(`GET v2/game/${game.id}`)).data).toMatchObject({ winner: 0, result: { id: data.id } })
    expect((await member(`GET v2/result/${data.id}?include=game`)).data.game).toMatchObject({ id: game.id, type_type: 'App\\Models\\League\\Group' })
    // The same valid body as before, so the 409 is due to the result that the game has by now.
    expect((await member('POST v2/result', { json: entry({ game_id: game.id, players }) })).status).toBe(409)
  })

  it('a member finds a player’s results in singles and doubles, and the statistics between two sides', async () => {
    expect((await member(`GET v2/result?filter[player]=${account.member}`)).data.meta.total).toBe(45)
    expect((await member(`GET v2/result?filter[player]=${matchCount.mostOfAll}`)).data.meta.total).toBe(210)
    expect((await member(`GET v2/result?filter[player]=${matchCount.none}`)).data.meta.total).toBe(0)
    expect((await member(`GET v2/result?filter[players]=${account.member},28`)).data.meta.total).toBe(12)
    const { data: [figures] } = await member(`GET v2/result?filter[playersStats]=33,${account.member}`)
    // The wins of the two sides add up to the total: 1 + 3 = 4. Sides that never met still get a
    // row, with a total of 0.
    expect(figures).toMatchObject({ totals: { total: 4 }, stats: { 33: { wins: 1 }, [account.member]: { wins: 3 } } })
    expect((await member(`GET v2/result?filter[playersStats]=${account.organiser},${account.member}`)).data[0].totals.total).toBe(0)
    const { winslosses, stats } = (await member(`GET v2/team/${account.member}?wins=true&stats=true`)).data
    // The two figures are requested by separate parameters and must agree on the number of
    // matches.
    expect(stats.total.total).toBe(winslosses.wins + winslosses.losses)
  })

  it('members have the same rank in the list and on the home page', async () => {
    const { data, meta } = (await member('GET v2/team?filter[club]=1&filter[number_of_players]=1&sort=rank&limit=100')).data
    // The ranks must run from 1 without gaps or shared places. The limit has to cover the whole
    // club, since the list is compared with `meta.total`.
    expect(data.map((team: { rank_club: number }) => team.rank_club)).toEqual(Array.from({ length: meta.total }, (_, i) => i + 1))
    const best = (await member('GET v2/ranking/home')).data
    expect(best.map((row: { id: number }) => row.id)).toEqual(data.slice(0, 10).map((team: { id: number }) => team.id))
  })

  it('only players of the match and administrators can enter its result', async () => {
    const doubles = entry({ players: [{ id: pairIds[8] }, { id: pairIds[9] }] })
    expect((await member('POST v2/result', { json: doubles })).status).toBe(403)
    // An administrator who enters a result confirms it for neither side, so both pairs still have
    // to.
    expect((await as(account.admin)('POST v2/result', { json: doubles })).data.players).toMatchObject([{ pivot: { verified: 0 } }, { pivot: { verified: 0 } }])
  })
})
