// @vitest-environment node
import { beforeEach, expect, it, onTestFinished, vi } from 'vitest'
import { as, visitor } from './caller'
import { day, dayOf, moment, onDay } from './clock'
import { connect } from './realtime'
import { seedAll } from './seed'
import { account } from './tables/accounts'
import { bookings } from './tables/bookings'
import { games } from './tables/games'
import { results } from './tables/results'

const { admin, organiser, member } = account

// The tests write to shared tables, so each one starts from freshly seeded rows.
beforeEach(seedAll)

/**
 * `more` is spread last, so it can replace a default such as `tieBreak` as well as add fields.
 */
const state = (sets: number[][], more: object = {}) => ({
  umpire: organiser,
  firstPlayerPoints: 0,
  secondPlayerPoints: 0,
  sets,
  tieBreak: [[0, 0]],
  ...more,
})

/** Today's league match of the account `member`. */
const todaysGame = () => bookings.rows.find(({ game_id, sides }) => game_id !== null && sides.includes(member))!.game_id!

it('an umpire scores a match, viewers see each point, and the final score becomes the result', async () => {
  const game = todaysGame()
  const events: { event: string; data: string }[] = []
  // The viewer subscribes before the first point, because `events` only collects what arrives
  // while it is connected.
  const viewer = connect(text => events.push(JSON.parse(text)), 'http://localhost')
  viewer.receive(JSON.stringify({ event: 'pusher:subscribe', data: { channel: `live.${game}` } }))

  expect((await as(member)(`POST v2/game/${game}/live`, { json: { live_data: state([[0, 0]]) } })).status).toBe(403)
  // Starting twice as the same umpire must succeed both times. Another manager who tries during
  // the match gets 409 below, and a player gets 403.
  for (let again = 0; again < 2; again++) {
    expect((await as(organiser)(`POST v2/game/${game}/live`, { json: { live_data: state([[0, 0]]) } })).data).toMatchObject({ live: 1, game_id: game })
  }
  // `note` is no regular field of the state. It shows that the live data is stored and broadcast
  // unchanged.
  const point = state([[0, 0]], { firstPlayerPoints: 1, note: 'kept as sent' })
  const { data: result } = await as(organiser)(`PUT v2/game/${game}/live`, { json: { live_data: point, live: 1 } })
  expect(result.live_data).toEqual(point)
  expect((await as(admin)(`POST v2/game/${game}/live`, { json: { live_data: state([[0, 0]]) } })).status).toBe(409)

  // `data` is itself a JSON string, so it is searched as text. The phone pattern matches string
  // values only, so a null phone would pass.
  const { event, data } = events.at(-1)!
  expect(event).toBe('LiveResultUpdated')
  expect(data).toContain('kept as sent')
  expect(data).not.toMatch(/"phone":"/)

  // The set 6:7 goes to the second side, so `winner` is 1, counted from 0. The unplayed 0:0 set
  // doesn't affect that, and both lists are filled up to five pairs.
  await as(organiser)(`PUT v2/game/${game}/live`, { json: { live_data: state([[6, 7], [0, 0]], { tieBreak: [[3, 7]] }), live: 1 } })
  for (let again = 0; again < 2; again++) await as(organiser)(`PUT v2/game/${game}/live`, { json: { live: 0 } })
  expect((await visitor(`GET v2/result/${result.id}`)).data).toMatchObject({ live: 0, winner: 1, sets: [[6, 7], [0, 0], [0, 0], [0, 0], [0, 0]], tie_break: [[3, 7], [0, 0], [0, 0], [0, 0], [0, 0]] })
})

it('both sides are asked once to confirm the result of an umpire, and the request is deleted with the result', async () => {
  const game = todaysGame()
  const score = () => as(organiser)(`POST v2/game/${game}/live`, { json: { live_data: state([[6, 4], [6, 2]]) } })
  const end = () => as(organiser)(`PUT v2/game/${game}/live`, { json: { live: 0 } })
  // Reads the notifications as each side in turn and counts the links to this result, in the order
  // of `sides`.
  const requestCounts = async (id: number) => {
    const links = await Promise.all(games.need(game).sides.map(async side => (await as(side)('GET v2/notification')).data.data.map(({ data }: { data: { link: string } }) => data.link)))
    return links.map(of => of.filter((link: string) => link === `/result/${id}`).length)
  }
  const { data: { id } } = await score()
  expect(await requestCounts(id)).toEqual([0, 0])
  await end()
  // Ending again must not ask again: the counts stay [1, 1] instead of becoming [2, 2].
  await end()
  expect(await requestCounts(id)).toEqual([1, 1])
  await as(organiser)(`DELETE v2/result/${id}`)
  expect(await requestCounts(id)).toEqual([0, 0])
})

it('an umpire can resume an ended match, but not after the result is confirmed', async () => {
  const ended = results.first(({ live }) => live === 0)!
  const resume = () => as(organiser)(`PUT v2/game/${ended.game_id}/live`, { json: { live_data: state([[1, 0]]), live: 1 } })
  expect((await resume()).data.live).toBe(1)
  // The resumed match is live again, so it is ended before it is confirmed. The last attempt then
  // meets a result that is both ended and confirmed.
  await as(admin)(`PUT v2/game/${ended.game_id}/live`, { json: { live: 0 } })
  await as(admin)(`GET v2/result/${ended.id}/verify`)
  expect((await resume()).status).toBe(409)
})

it('a member sees the current and later matches first, then those that started more than two hours ago', async () => {
  // Only `Date` is faked, so real timers keep working for the asynchronous calls. At 15:30, the
  // limit of two hours falls on 13:30.
  vi.useFakeTimers({ toFake: ['Date'], now: onDay(0, 15, 30) })
  onTestFinished(() => void vi.useRealTimers())
  // `beforeEach` seeded by the real clock, so the tables are seeded again for the faked time.
  seedAll()
  const { data } = await as(member)(`GET club/schedule/${day()}`)
  const times: string[] = data.data.map(({ from }: { from: string }) => from)
  const [current, over] = [times.filter(from => from >= moment(onDay(0, 13, 30))), times.filter(from => from < moment(onDay(0, 13, 30)))]
  // Both parts need matches, or the comparison of the order would prove nothing.
  expect([current.length, over.length]).not.toContain(0)
  expect(times).toEqual([...current.sort(), ...over.sort()])
})

it('a member sees the matches of a day, and announces that they will watch one', async () => {
  const { data } = await as(member)(`GET club/schedule/${day()}?include=watchers&page=1`)
  const bookingsOfDay = bookings.where(({ club_id, deleted_at, from }) => club_id === 1 && !deleted_at && dayOf(from) === day())
  expect(data.meta.total).toBe(bookingsOfDay.length)
  // Starting from the next midnight leaves no entries, yet `total` still counts the whole day.
  const late = await as(member)(`GET club/schedule/${day()}?from=${moment(onDay(1, 0))}`)
  expect(late.data).toEqual({ data: [], meta: { total: data.meta.total, last_page: 1 } })
  // A match without watchers is needed, since the same request adds the member the first time and
  // removes them the second time.
  const match = data.data.find((entry: { watchers: unknown[]; players: unknown[] }) => !entry.watchers.length && entry.players.length === 2)
  const toggle = async () => (await as(member)(`PUT v2/reservation/${match.id}`, { json: { id: match.id, watcher: { id: member } } })).data
  expect(await toggle()).toMatchObject({ watchers: [{ id: member }], vsStats: match.vsStats })
  expect((await toggle()).watchers).toEqual([])
})
