// @vitest-environment node
import { beforeEach, describe, expect, it } from 'vitest'
import { as, visitor } from './caller'
import { day } from './clock'
import { groupsOf } from './leagues'
import { standingsOf } from './standings'
import { seedAll } from './seed'
import { account, teams } from './tables/accounts'
import { pair, pairIds } from './seed/accounts'
import { bookings } from './tables/bookings'
import { gamesOf } from './tables/games'
import { leagues } from './tables/leagues'
import { results } from './tables/results'

/**
 * A caller takes "METHOD path" with optional `json`, `form` or `headers`, and resolves to the
 * response's `status` and `data`. A test can so send the same request as several people and
 * compare the answers.
 */
const admin = as(account.admin)
const member = as(account.member)
const organiser = as(account.organiser)

/**
 * Returns the stored row itself, because `Table.first` doesn't copy. Assigning to its fields
 * changes the table without any route or its checks, which several tests below rely on.
 */
const named = (name: string) => leagues.first(league => league.name === name)!
const ids = (list: { id: number }[]) => list.map(({ id }) => id)
/**
 * Builds the list of objects that request bodies expect: `people(24, 43)` gives `[{ id: 24 }, {
 * id: 43 }]`. Ids of pairs go through it as well.
 */
const people = (...list: number[]) => list.map(id => ({ id }))

// The tables are shared by the whole module and the tests change their rows, so the data is seeded
// again before each test. Look rows up inside a test: this hook hasn't run yet when the body of a
// `describe` is evaluated.
beforeEach(seedAll)

describe('the list of leagues', () => {
  // The first `data` is the caller's, the second is the page of rows that `list` in the engine
  // returns next to `meta`.
  const list = async (caller: typeof member, query: string) => (await caller(`GET v2/league?${query}`)).data.data.map(({ name }: { name: string }) => name) as string[]

  // Both callers send the same query. The administrator's answer proves that the league matches
  // the filters, so its absence for the member is due to who asks.
  it('members don’t see a league that is hidden in their club, but its managers do', async () => {
    expect(await list(member, 'filter[club]=1&filter[status]=4')).not.toContain('Izbornička liga')
    expect(await list(admin, 'filter[club]=1&filter[status]=4')).toContain('Izbornička liga')
  })

  // The query names no club. `select` then keeps just the current club's rows unless the resource
  // sets `everyClub` or its own `rows`, so this test guards the reach beyond one club.
  it('a member sees the public leagues of other clubs', async () => {
    const shown = await list(member, 'filter[status]=4&filter[show_on_velmora]=true')
    expect(shown).toContain('Uvala liga')
    expect(shown).not.toContain('Klupska liga')
  })

  // The filter takes a user's id, even where the competitor is a pair. `limit=50` keeps a match
  // from falling onto a second page, and `arrayContaining` allows further leagues and any order.
  it('a player finds the leagues in which they play, alone or in a pair, and those that they prepare', async () => {
    expect(await list(member, `filter[player]=${account.member}&limit=50`)).toEqual(expect.arrayContaining(['Klupska liga', 'Liga parova', 'ELO parovi']))
    expect(await list(organiser, `filter[player]=${account.organiser}&limit=50`)).toEqual(expect.arrayContaining(['Mala liga', 'ELO maraton']))
  })
})

describe('pyramid leagues', () => {
  // Two groups of two give four places, which the test below fills exactly. With one player moving
  // up and one down, both groups exchange a player after the cycle. `finish_onboarding` is a
  // moment in UTC, made from local midnight, while `finish_date` is a plain day.
  const settings = {
    name: 'Nova liga', classification: 'pyramid', type: 'open', status: '2', is_doubles: false, players_in_groups: 2, number_of_groups: 2, move_up: 1, move_down: 1,
    rounds_of_play: 1, points: 3, points_loser: 1, points_match: 0, finish_onboarding: new Date(`${day(3)}T00:00`).toISOString(), finish_date: day(30),
    groupList: [{ name: 'Grupa 1', players: [{ display_name: '' }] }, { name: 'Grupa 2' }],
  }

  // One league passes through a whole cycle, with status 2, 3, 1, 4 and 5 in turn. The steps build
  // on each other, so moving one changes what the later ones find.
  it('players enter, play and move up or down into the next cycle', async () => {
    const { data: league } = await admin('POST v2/league', { json: settings })
    expect(league).toMatchObject({ status: '2', number_of_groups: 2, finish_onboarding: settings.finish_onboarding, finish_date: settings.finish_date })
    const path = `v2/league/${league.id}`
    // The member's own entry is refused while the status is 2. The same request is repeated after
    // the change to status 3.
    expect((await member(`POST ${path}/user`, { json: { players: people(account.member) } })).status).toBe(403)
    await admin(`PUT ${path}`, { json: { id: league.id, status: 3, boarding_type: 1 } })

    // The requests run one after another, which keeps the order of entry fixed. Five players enter
    // and 27 leaves again, so four remain for 2 × 2 places. A failed entry would show in the group
    // sizes checked after the draw.
    for (const id of [account.member, 24, 25, 26, 27]) await as(id)(`POST ${path}/user`, { json: { players: people(id) } })
    // Here the member tries to enter somebody else, and in the next request a pair in a singles
    // league: the first is a matter of rights (403), the second of content (422).
    expect((await member(`POST ${path}/user`, { json: { players: people(28) } })).status).toBe(403)
    expect((await member(`POST ${path}/user`, { json: { players: people(pair.member), type: 'team' } })).status).toBe(422)
    await as(27)(`DELETE ${path}/user/27`, { json: { id: 27, player: true } })

    await admin(`PUT ${path}`, { json: { id: league.id, status: 1 } })
    await admin(`GET ${path}/strength`)
    // Read after the draw, and from the stored league, since `league` is just the data of a
    // response.
    const [first, second] = groupsOf(leagues.need(league.id))
    expect([first!.competitors.length, second!.competitors.length]).toEqual([2, 2])
    await admin(`POST ${path}/order`, { json: { order: [second!.id, first!.id] } })
    expect(ids((await member(`GET ${path}?include=groups`)).data.groups)).toEqual([second!.id, first!.id])
    // Puts the groups back in their first order. The expected groups of the next cycle assume that
    // `first` is the upper one.
    await admin(`POST ${path}/order`, { json: { order: [first!.id, second!.id] } })

    await admin(`PUT ${path}`, { json: { id: league.id, status: '4' } })
    // No result has been entered yet, so these two refusals don't depend on played matches.
    expect((await admin(`GET ${path}/clear`)).status).toBe(422)
    expect((await admin(`PUT ${path}`, { json: { id: league.id, status: 1 } })).status).toBe(409)
    // Two competitors and one round make a single match per group. The second side wins 6:2, 6:4,
    // so the order of each group turns round. The result is then verified, because standings count
    // confirmed results.
    for (const { id } of [first!, second!]) {
      const [game] = gamesOf(id)
      const entered = await admin('POST v2/result', { json: { game_id: game!.id, players: people(...game!.sides), sets: [[2, 6], [4, 6]], tie_break: [], created_at: new Date().toISOString(), surface: {} } })
      await admin(`GET v2/result/${entered.data.id}/verify`)
    }
    // Kept for the comparison with the next cycle: `order[0][0]` is the winner of the upper group
    // and `order[1][1]` the loser of the lower one.
    const order = [first!, second!].map(group => standingsOf(group).map(({ competitor }) => competitor))
    // The copy matters: `reverse` works in place and would otherwise reorder the stored
    // competitors.
    expect(order[0]).toEqual([...first!.competitors].reverse())
    expect((await member(`GET ${path}?include=groups`)).data.groups[0].players[0].pivot).toMatchObject({ score: 3, freeze: null })

    // A new cycle can't start before the league has status 5, so the same request fails here and
    // succeeds after the update.
    expect((await admin(`GET ${path}/start_new`)).status).toBe(409)
    await admin(`PUT ${path}`, { json: { id: league.id, status: 5 } })
    const { data: [next] } = await admin(`GET ${path}/start_new`)
    expect(next).toMatchObject({ status: '1', finish_date: null, number_of_groups: 2 })
    // The winner of the lower group moves up and the loser of the upper one moves down. If the
    // final orders are [B, A] and [D, C], the new groups are [B, D] and [A, C].
    expect(groupsOf(leagues.need(next.id)).map(({ competitors }) => competitors)).toEqual([
      [order[0]![0], order[1]![0]],
      [order[0]![1], order[1]![1]],
    ])
    // Starting again returns the cycle that already exists instead of adding a second one.
    expect((await admin(`GET ${path}/start_new`)).data[0].id).toBe(next.id)
    expect((await admin(`PUT ${path}`, { json: { id: league.id, status: 4 } })).status).toBe(409)
    // `child` must be null, not absent: `show` leaves out includes that are undefined but keeps
    // null.
    expect((await member(`GET v2/league/${next.id}?include=parent,child`)).data).toMatchObject({ parent: { id: league.id }, child: null })
  })

  it('an organiser copies the groups of the last cycle, including competitors who joined later', async () => {
    const league = named('Klupska liga')
    // Copies the lists before 43 joins, so that a change to the stored ones can't alter the
    // expectation.
    const first = groupsOf(league).map(({ competitors }) => [...competitors])
    await organiser(`POST v2/league_group/${groupsOf(league)[1]!.id}/user`, { json: { players: people(43) } })
    await organiser(`PUT v2/league/${league.id}`, { json: { id: league.id, status: 5 } })
    const { data: [next] } = await organiser(`GET v2/league/${league.id}/start_new`)
    await organiser(`GET v2/league/${next.id}/copy`)
    // The late competitor is expected at the end of the second group, and the other groups
    // unchanged.
    expect(groupsOf(leagues.need(next.id)).map(({ competitors }) => competitors))
      .toEqual(first.map((group, i) => (i === 1 ? [...group, 43] : group)))
  })

  it('administrators create open leagues, and members private ones if the club allows it', async () => {
    expect((await member('POST v2/league', { json: settings })).status).toBe(403)
    expect((await member('POST v2/league', { json: { ...settings, type: 'private', status: '0' } })).data.status).toBe('0')
    // The header selects club 2, where the same kind of private league is refused.
    expect((await as(account.other)('POST v2/league', { json: { ...settings, type: 'private' }, headers: { 'X-Club': '2' } })).status).toBe(403)
    // The engine trims required values, so a name of one space counts as missing.
    expect((await admin('POST v2/league', { json: { ...settings, name: ' ' } })).status).toBe(422)
  })

  // Three of these fields aren't in `settings`, and creation works without them. An explicit null
  // is different: it is rejected, with an error for that field and no other.
  it.each(['playing_sets', 'game_in_set', 'last_set', 'points'])('a league can’t be created without %s', async field => {
    const { status, data } = await admin('POST v2/league', { json: { ...settings, [field]: null } })
    expect([status, Object.keys(data.errors)]).toEqual([422, [field]])
  })

  it('an organiser changes the number of rounds, and played or booked matches stay', async () => {
    const league = named('Klupska liga')
    const [group] = groupsOf(league)
    // Changes the rounds through the route, then reads the matches from the table. The calls below
    // build on each other, so their order matters.
    const matches = async (rounds_of_play: number | null) => {
      await organiser(`PUT v2/league/${league.id}`, { json: { id: league.id, rounds_of_play } })
      return gamesOf(group!.id)
    }
    const played = gamesOf(group!.id).filter(({ id }) => results.rows.some(({ game_id }) => game_id === id))
    expect(played).toHaveLength(10)
    // The fifteenth match has no result, as it is expected next to the played ones below. Linking
    // a booking to it gives it a second reason to stay.
    const booked = gamesOf(group!.id)[14]!
    bookings.first(({ deleted_at }) => !deleted_at)!.game_id = booked.id
    // Five players meet in ten pairs.
    expect(await matches(3)).toHaveLength(30)
    // One round needs ten matches, but eleven remain: ten played and one booked. Going back to two
    // rounds adds the missing nine, and null leaves the twenty as they are.
    expect(await matches(1)).toEqual([...played, booked])
    expect(await matches(2)).toHaveLength(20)
    expect(await matches(null)).toHaveLength(20)
  })

  it('an administrator changes the number of groups, and groups with competitors stay', async () => {
    const league = named('Liga snage')
    const path = `PUT v2/league/${league.id}`
    await admin(path, { json: { id: league.id, number_of_groups: 3 } })
    expect(groupsOf(league).map(({ name }) => name)).toEqual(['Grupa 1', 'Grupa 2', 'Grupa 3'])
    await admin(path, { json: { id: league.id, number_of_groups: 1 } })
    expect((await admin(path, { json: { id: league.id, number_of_groups: 0 } })).status).toBe(422)
    const [group] = groupsOf(league)
    expect((await admin(`DELETE v2/league_group/${group!.id}`)).status).toBe(422)
    await admin(path, { json: { id: league.id, number_of_groups: 4 } })
    // Removes "Grupa 2" and "Grupa 3", which leaves 1 and 4. Asking for four groups then adds two:
    // the third place gets the free name "Grupa 3", and as "Grupa 4" is taken, the next becomes
    // "Grupa 5".
    for (const { id } of groupsOf(league).slice(1, 3)) await admin(`DELETE v2/league_group/${id}`)
    await admin(path, { json: { id: league.id, number_of_groups: 4 } })
    expect(groupsOf(league).map(({ name }) => name)).toEqual(['Grupa 1', 'Grupa 4', 'Grupa 3', 'Grupa 5'])
    expect((await admin(`PUT v2/league_group/${group!.id}`, { json: { id: group!.id, players_in_group: 5 } })).status).toBe(422)
    expect((await admin(`PUT v2/league_group/${group!.id}`, { json: { id: group!.id, players_in_group: 1000000 } })).status).toBe(422)
  })

  it('the table counts confirmed results and surrenders, and a frozen competitor keeps their rank', () => {
    // Takes the second and the fourth group. The member plays in the fourth.
    const [, second, , own] = groupsOf(named('Klupska liga'))
    const table = standingsOf(own!)
    // Three points for a win or the opponent's surrender, and one point for each set won in a lost match.
    expect(table.map(({ competitor, score, matches }) => [competitor, score, matches])).toEqual([
      [34, 6, 3],
      [37, 6, 3],
      [28, 5, 4],
      [33, 3, 2],
      [account.member, 3, 2],
    ])
    // Index 3 is the fourth rank, which the frozen competitor holds.
    expect(standingsOf(second!)[3]!.competitor).toBe(31)
  })

  it('a group uses the league’s points until it has its own', () => {
    const league = named('Klupska liga')
    const [first, second] = groupsOf(league)
    const scores = (group: typeof first) => standingsOf(group!).map(({ score }) => score)
    const [before, others] = [scores(first), scores(second)]
    // The switch alone changes nothing, as neither group has points of its own yet. Zeros set on
    // the second group do count as its own points and don't fall back to the league's.
    league.groups_custom_points = 1
    expect(scores(first)).toEqual(before)
    Object.assign(second!, { points: 0, points_loser: 0, points_match: 0 })
    expect(scores(first)).toEqual(before)
    expect(scores(second)).toEqual(others.map(() => 0))
  })

  it('competitors on the waiting list are not drawn into the groups', async () => {
    const league = named('Liga rekreativaca')
    // The first eight competitors have a place and the rest wait. The slices are copies, so they
    // stay valid while the draws run.
    const [above, below] = [league.competitors.slice(0, 8), league.competitors.slice(8)]
    league.status = '1'
    // Gives those who wait the highest ratings. A draw by strength that considered everybody would
    // pick them first.
    for (const id of below) teams.need(id).club_ratings[league.club_id] = 9999
    for (const order of ['strength', 'random']) {
      await admin(`GET v2/league/${league.id}/${order}`)
      expect(groupsOf(league).flatMap(({ competitors }) => competitors).sort()).toEqual(above)
    }
  })

  it('a finished league takes no new results', async () => {
    const league = named('Klupska liga')
    const [group] = groupsOf(league)
    // Picks a match without a result, so that the refusal comes from the league's status and not
    // from an earlier entry.
    const open = gamesOf(group!.id).find(({ id }) => !results.rows.some(({ game_id }) => game_id === id))!
    league.status = '5'
    const entry = {
      game_id: open.id,
      players: people(...open.sides),
      sets: [[6, 0], [6, 0]],
      tie_break: [],
      created_at: new Date().toISOString(),
      surface: {},
    }
    expect((await organiser('POST v2/result', { json: entry })).status).toBe(409)
    // A surrender is sent to the match instead of as a result, and must be refused as well.
    expect((await organiser(`PUT v2/game/${open.id}`, { json: { id: open.id, is_surrendered: 1 } })).status).toBe(409)
  })

  it('a deleted league leaves its players’ bookings and results', async () => {
    const lists = [`reservation?filter[player]=${account.member}`, `result?filter[player]=${account.member}&include=game`]
    // `meta.total` counts all matching rows, not just those of the page, so the comparison doesn't
    // depend on page size.
    const count = () => Promise.all(lists.map(async list => (await member(`GET v2/${list}`)).data.meta?.total))
    const before = await count()
    expect((await organiser(`DELETE v2/league/${named('Klupska liga').id}`)).status).toBe(204)
    expect(await count()).toEqual(before)
  })

  it('a competitor can freeze only their own status, and only if the league allows it', async () => {
    const [, group] = groupsOf(named('Liga parova'))
    // The same address adds competitors with `players` and freezes them with `freeze`.
    const freeze = (caller: typeof member, id: number) => caller(`POST v2/league_group/${group!.id}/user`, { json: { freeze: people(id) } })
    expect((await freeze(member, pairIds[10]!)).status).toBe(403)
    await freeze(member, pair.member)
    // Fetches the group anew on each call, so it shows the state after the latest request. Index 1
    // is the group that was taken from the league above.
    const standing = async () => (await member(`GET v2/league/${group!.league_id}?include=groups`)).data.groups[1].players.find(({ id }: { id: number }) => id === pair.member)
    expect((await standing()).pivot.freeze).toBeTruthy()
    // With `freeze` in the body, the request ends the freeze and keeps the competitor, who is
    // still found afterwards. With `player` it removes them.
    await member(`DELETE v2/league_group/${group!.id}/user/${pair.member}`, { json: { id: pair.member, freeze: true } })
    expect((await standing()).pivot.freeze).toBeNull()
    const [, , , fourth] = groupsOf(named('Klupska liga'))
    expect((await member(`POST v2/league_group/${fourth!.id}/user`, { json: { freeze: people(account.member) } })).status).toBe(403)
  })

  it('a removed competitor loses their open matches, and a new one gets theirs', async () => {
    const [group] = groupsOf(named('Klupska liga'))
    const hasResult = (id: number) => results.rows.some(({ game_id }) => game_id === id)
    // Counts the matches of 24 that have no result. It is a function because the count is needed
    // before and after the removal.
    const open = () => gamesOf(group!.id).filter(({ id, sides }) => sides.includes(24) && !hasResult(id)).length
    expect(open()).toBeGreaterThan(0)
    await organiser(`DELETE v2/league_group/${group!.id}/user/24`, { json: { id: 24, player: true } })
    expect(open()).toBe(0)
    await organiser(`POST v2/league_group/${group!.id}/user`, { json: { players: people(24) } })
    // Five players make ten pairs, and two rounds make 20 matches. Returning therefore restores
    // the missing ones without doubling those already played.
    expect(gamesOf(group!.id)).toHaveLength(20)
    expect((await organiser(`POST v2/league_group/${group!.id}/user`, { json: { players: people(43) } })).status).toBe(200)
    // The sixth player meets five opponents in two rounds: 5 × 2 = 10.
    expect(gamesOf(group!.id).filter(({ sides }) => sides.includes(43))).toHaveLength(10)
    expect((await organiser(`POST v2/league_group/${group!.id}/user`, { json: { players: people(30) } })).status).toBe(422)
  })
})

describe('Elo leagues', () => {
  it('a member adds another one, and a confirmed result changes both ratings', async () => {
    const league = named('ELO izazov')
    const path = `v2/league/${league.id}/user`
    expect((await member(`POST ${path}`, { json: { players: people(50) } })).status).toBe(200)
    expect(groupsOf(league)[0]!.competitors).toContain(50)
    // Adding somebody doesn't include the right to remove them.
    expect((await member(`DELETE ${path}/50`, { json: { id: 50, player: true } })).status).toBe(403)

    const before = standingsOf(groupsOf(league)[0]!)
    const scoreOf = (id: number) => standingsOf(groupsOf(league)[0]!).find(({ competitor }) => competitor === id)!.score
    // The result names the league instead of a match. The member comes first in `players` and wins
    // 9:7.
    const entered = await member('POST v2/result', { json: { league_id: league.id, players: people(account.member, 50), sets: [[9, 7]], tie_break: [], created_at: new Date().toISOString(), surface: {} } })
    // The rating stays at 1500 until the opponent confirms the result in the next request.
    expect(scoreOf(50)).toBe(1500)
    await as(50)(`GET v2/result/${entered.data.id}/verify`)
    expect(scoreOf(50)).toBeLessThan(1500)
    expect(scoreOf(account.member)).toBeGreaterThan(before.find(({ competitor }) => competitor === account.member)!.score)
  })
})

describe('documents', () => {
  it('managers add and delete documents, and visitors can open them', async () => {
    const league = named('Klupska liga')
    // The empty title makes the file's name the title, and the name has a letter outside ASCII to
    // test that it survives the upload.
    const form = { title: '', file: new File(['1'], 'pravila č.txt', { type: 'text/plain' }) }
    expect((await member(`POST v2/league/${league.id}/document`, { form })).status).toBe(403)
    expect((await organiser(`POST v2/league/${league.id}/document`, { form: { title: 'x' } })).status).toBe(422)
    const { data } = await organiser(`POST v2/league/${league.id}/document`, { form })
    expect(data).toMatchObject({ title: 'pravila č.txt' })
    // The path is an absolute link. The caller expects it without the host and the leading slash,
    // hence `pathname.slice(1)`.
    expect((await visitor(`GET ${new URL(data.path).pathname.slice(1)}`)).status).toBe(200)
    expect((await member(`GET v2/league/${league.id}?include=documents`)).data.documents).toHaveLength(4)
    expect((await organiser(`DELETE v2/document/${data.id}`)).status).toBe(204)
  })
})
