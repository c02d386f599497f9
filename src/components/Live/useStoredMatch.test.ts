/*
 * Plays the back end and the other windows for `useStoredMatch`. `stored` is what loading returns,
 * `sent` collects the requests that wait for a response, and `realtime.tell` delivers an event. A
 * test scores through `open`, then decides in which order responses, failures and events arrive.
 * It awaits `settled` in between, because queue and loading go on in promises.
 */
import { AxiosError, type AxiosResponse } from 'axios'
import { effectScope } from 'vue'
import { beforeEach, expect, it, vi } from 'vitest'
import { useStoredMatch } from './useStoredMatch'
import { http } from '@/app/http'
import { newMatch, pointActions, type LiveMatchState } from '@/rules/liveMatch'
import type { SideIndex } from '@/rules/result'

/**
 * Hoisted, because Vitest moves `vi.mock` above the imports and its factory uses this object.
 * `tell` exists only once a match has been opened and has subscribed.
 */
const realtime = vi.hoisted(() => ({} as { tell: (event: unknown) => void }))
vi.mock('@/app/realtime', () => ({
  joined: 'joined',
  listen: (_channel: string, event: string, callback: (event: unknown) => void) => {
    if (event !== 'joined') realtime.tell = callback
    return () => undefined
  },
}))

const settled = () => new Promise<void>(done => setTimeout(done))
const game = (live_data: LiveMatchState | null, live = 1) => ({ id: 7, players: [], result: live_data && { id: 70, live, live_data } })
const points = ({ firstPlayerPoints, secondPlayerPoints }: LiveMatchState) => `${firstPlayerPoints}:${secondPlayerPoints}`

/** The match in the back end, and the requests without a response. */
let stored: LiveMatchState
let sent: { state: LiveMatchState; answer: () => Promise<void>; lose: () => Promise<void> }[]

beforeEach(() => {
  stored = { ...newMatch(), whoServing: 0 }
  sent = []
  vi.spyOn(http, 'get').mockImplementation(async () => ({ data: game(stored) }))
  // The request stays open until the test calls `answer` or `lose`. `stored` changes only with
  // `answer`, so a lost request leaves the back end at the old score.
  vi.spyOn(http, 'put').mockImplementation((_url, body) => new Promise((resolve, reject) => {
    const { live_data: state } = body as { live_data: LiveMatchState }
    const answer = () => {
      stored = state
      resolve({ data: game(state).result })
      return settled()
    }
    sent.push({ state, answer, lose: () => (reject(new Error('offline')), settled()) })
  }))
})

async function open() {
  const [takenOver, ended] = [vi.fn(), vi.fn()]
  const match = effectScope().run(() => useStoredMatch(7, { takenOver, ended }))!
  await settled()
  // A stored match without a score is not taken over, so the test puts it into the window itself.
  match.match.value = stored
  const score = (side: SideIndex) => match.change(pointActions.simplePoint(match.match.value, side))
  return { match, score, takenOver, ended }
}

it('an umpire scores quickly: the requests go out one by one, and a late response undoes no newer point', async () => {
  const { match, score } = await open()
  score(0)
  score(0)
  score(1)
  expect(sent).toHaveLength(1)
  await sent[0]!.answer()
  expect(points(match.match.value)).toBe('2:1')
  expect(sent.map(({ state }) => points(state))).toEqual(['1:0', '2:1'])
})

it('an umpire finishes a match without a connection, and the missing points are sent first', async () => {
  const { match, score } = await open()
  score(0)
  await sent[0]!.lose()
  expect(match.hasUnsavedPoints.value).toBe(true)
  const finished = match.finish()
  // The second request is the repeat that `finish` triggers at once, ahead of the retry timer. The
  // score is checked before the third is answered: that body has only `live`, and answering it
  // empties `stored`.
  await sent[1]!.answer()
  expect(points(stored)).toBe('1:0')
  expect(vi.mocked(http.put).mock.lastCall![1]).toEqual({ live: 0 })
  sent[2]!.answer()
  await finished
})

it('an umpire scores in two windows: each takes over the points of the other, but keeps its own newer point', async () => {
  const { match, score, takenOver } = await open()
  const elsewhere = () => {
    stored = pointActions.simplePoint(stored, 1)
    realtime.tell({ game: game(stored) })
    return settled()
  }
  await elsewhere()
  expect(points(match.match.value)).toBe('0:1')
  expect(takenOver).toHaveBeenCalledOnce()

  score(0)
  // The back end now has 0:2, and this window has 1:1 in an open request, so loading only marks
  // the match as outdated. After the answer `stored` is 1:1, equal to what was sent, and nothing
  // is taken over.
  await elsewhere()
  expect(points(match.match.value)).toBe('1:1')
  await sent[0]!.answer()
  expect([points(match.match.value), points(stored)]).toEqual(['1:1', '1:1'])
})

it('another user ends the match, and the umpire can’t score any more', async () => {
  const { score, ended } = await open()
  vi.mocked(http.get).mockImplementation(async () => ({ data: game(stored, 0) }))
  realtime.tell({ game: game(stored, 0) })
  await settled()
  expect(ended).toHaveBeenCalledOnce()
  score(0)
  expect(sent).toEqual([])
})

it('an umpire opens a match with a confirmed result and can’t score', async () => {
  vi.mocked(http.get).mockImplementation(async () => ({
    data: { id: 7, players: [], result: { id: 70, live: 0, live_data: stored, verified: 1 } },
  }))
  const { score } = await open()
  score(0)
  expect(sent).toEqual([])
})

it('an umpire starts a match, and a late response from before the start doesn’t end it', async () => {
  const { match, ended } = await open()
  let answer: (found: object) => void = () => {}
  // This response is held back and has no result, although the game had one before, which would
  // otherwise count as an end. `start` raises the change count meanwhile, so `load` doesn't draw
  // that conclusion and asks again.
  vi.mocked(http.get).mockReturnValueOnce(new Promise(resolve => (answer = resolve)))
  const looked = match.load()
  vi.spyOn(http, 'post').mockResolvedValueOnce({ data: game(stored).result })
  await match.start(stored)
  answer({ data: game(null) })
  await looked
  expect(ended).not.toHaveBeenCalled()
})

it('an umpire cancels a match, and its result is deleted even if the responses are lost', async () => {
  const { match } = await open()
  let result: object | null = { id: 70, live: 1, live_data: stored }
  vi.mocked(http.get).mockImplementation(async () => ({ data: { id: 7, players: [], result } }))
  // The change takes effect and then the request fails, as when only the response is lost.
  // `cancel` has to load the match again to see that the step is done; otherwise it would throw.
  vi.mocked(http.put).mockImplementation(async () => {
    result = { ...result, live: 0 }
    throw new AxiosError('Network Error')
  })
  vi.spyOn(http, 'delete').mockImplementation(async () => {
    result = null
    throw new AxiosError('Network Error')
  })
  await match.cancel()
  expect(result).toBeNull()
})

it('a user without the right to score a match sees a message, and no more requests are sent', async () => {
  const { match, score } = await open()
  vi.mocked(http.put).mockRejectedValueOnce(new AxiosError('', '', undefined, {}, { status: 403 } as AxiosResponse))
  score(0)
  await settled()
  expect([match.isForbidden.value, match.hasUnsavedPoints.value]).toEqual([true, false])
  score(0)
  expect(http.put).toHaveBeenCalledOnce()
})
