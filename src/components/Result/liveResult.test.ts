/*
 * Checks how a result card follows a live match through pushed events, a restored connection and
 * delayed requests. The realtime module is replaced by a map of channel callbacks and a set of
 * reconnect callbacks, which the tests call themselves. HTTP answers are faked per test, and faked
 * timeouts let a minute pass at once.
 */
import { AxiosError, type AxiosResponse } from 'axios'
import { flushPromises, mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import LiveResult from './LiveResult.vue'
import ResultBox from './ResultBox.vue'
import { http } from '@/app/http'
import { MatchResult } from '@/models/MatchResult'
import { newMatch } from '@/rules/liveMatch'

/** The callbacks for each joined channel, and for a restored connection. */
const realtime = vi.hoisted(() => ({ channels: new Map<string, (event: object) => void>(), restored: new Set<() => void>() }))
// Both fakes return a function that removes the callback again, as the card needs for its cleanup.
// The first test counts what is left after unmounting.
vi.mock('@/app/realtime', () => ({
  listen: (channel: string, _event: string, callback: (event: object) => void) => {
    realtime.channels.set(channel, callback)
    return () => realtime.channels.delete(channel)
  },
  onConnectionError: (callback: () => void) => {
    realtime.restored.add(callback)
    return () => realtime.restored.delete(callback)
  },
}))

/**
 * A result with id 70 in match 7. With `live` 0 it stands for a match that is no longer being
 * played.
 */
const points = (firstPlayerPoints: number, live = 1) =>
  ({ id: 70, game_id: 7, players: [], live, live_data: { ...newMatch(), firstPlayerPoints } }) as object as MatchResult
const publish = (result: MatchResult) => {
  // The channel is named after the match, not the result, so a result with another id still
  // arrives here. A card must be mounted first, or there is no callback to call.
  realtime.channels.get('live.7')!({ game: { id: 7, result } })
  return flushPromises()
}

const open = () => mount(LiveResult, {
  props: { result: new MatchResult({ ...points(0), game: { id: 7 } }) },
  slots: { default: ({ final }: { final: MatchResult }) => `Final of match ${final.game?.id}` },
  global: {
    stubs: { PageLink: { template: '<a><slot /></a>' }, ResultBoxLivePreview: { props: ['result'], template: '<b>{{ result.live_data.firstPlayerPoints }}</b>' } },
  },
})

beforeEach(() => {
  // Fakes timeouts alone, so that promises still settle normally while a test skips the waiting
  // time.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  setActivePinia(createPinia())
})
afterEach(() => vi.useRealTimers())

it('a card in a list shows each point and the final score, without a request of its own', async () => {
  const get = vi.spyOn(http, 'get')
  const card = open()
  await publish(points(2))
  expect(card.get('b').text()).toBe('2')
  await publish(points(2, 0))
  expect(card.text()).toBe('Final of match 7')
  expect(get).not.toHaveBeenCalled()
  card.unmount()
  // Runs timeouts left over after unmounting: a forgotten one would send its request now and show
  // up in the count.
  vi.runAllTimers()
  expect([get.mock.calls.length, realtime.channels.size, realtime.restored.size]).toEqual([0, 0, 0])
})

it('a card shows the points that were missed while the connection was lost', async () => {
  vi.spyOn(http, 'get').mockResolvedValue({ data: points(3) })
  const card = open()
  // No event is published here, so the 3 points can come from nowhere but the request made on
  // reconnecting.
  realtime.restored.forEach(restored => restored())
  await flushPromises()
  expect(card.get('b').text()).toBe('3')
})

it('a card disappears after the umpire has cancelled the match, but not because of a lost connection', async () => {
  // The first request fails without a status and each later one with 404. The card must keep the
  // final score after the first failure and give way after a 404.
  const get = vi.spyOn(http, 'get').mockRejectedValueOnce(new AxiosError('Network Error'))
  get.mockRejectedValue(new AxiosError('', '', undefined, {}, { status: 404 } as AxiosResponse))
  const card = open()
  await publish(points(0, 0))
  await vi.advanceTimersByTimeAsync(2000)
  expect([card.text(), card.emitted('deleted')]).toEqual(['Final of match 7', undefined])
  await vi.advanceTimersByTimeAsync(60_000)
  // The text is empty and `deleted` was emitted once, without arguments.
  expect([card.text(), card.emitted('deleted')]).toEqual(['', [[]]])
})

it('a card follows a match that the umpire has cancelled and started again, which has a new result', async () => {
  const deleted = new AxiosError('', '', undefined, {}, { status: 404 } as AxiosResponse)
  // The old result 70 is gone, while any other address returns its successor 71. A card that still
  // asked for 70 would get a 404 and disappear.
  const get = vi.spyOn(http, 'get').mockImplementation(async url => url.endsWith('/70') ? Promise.reject(deleted) : { data: { ...points(1), id: 71 } })
  const card = open()
  await publish(points(0, 0))
  await publish({ ...points(1), id: 71 } as MatchResult)
  expect(card.get('a').attributes('to')).toBe('/result/71')
  await vi.advanceTimersByTimeAsync(60_000)
  expect(get).toHaveBeenCalled()
  expect([card.get('b').text(), card.emitted('deleted')]).toEqual(['1', undefined])
})

it('a card whose match has ended stays when its list reloads, so that its open question still works', async () => {
  const players = [{ id: 1 }, { id: 2 }]
  const result = (live: number) => new MatchResult({ ...points(0, live), players, teams: players, sets: [] } as object)
  const card = mount(ResultBox, {
    props: { result: result(1) },
    global: {
      components: { LiveResult },
      stubs: { PageLink: true, ResultBoxLivePreview: true, ResultHead: true, MatchSides: true, ResultButtons: true },
    },
  })
  await publish(result(0))
  // Keeps the DOM element to compare it after the reload. A card that was mounted anew would show
  // the same content in another element, and lose the state of its open question.
  const { element } = card.get('.result-box')
  await card.setProps({ result: result(0) })
  expect(card.get('.result-box').element).toBe(element)
})
