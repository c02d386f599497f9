/*
 * Runs `useMessages` against a faked back end that holds messages 1 to `written` and serves them
 * in pages of 20, the newest first. Raising `written` creates messages on the server, and
 * `realtime` triggers the live events and the end of a connection gap. The two are independent, so
 * a test can let messages go missing.
 */
import { effectScope } from 'vue'
import { beforeEach, expect, it, vi } from 'vitest'
import { http } from '@/app/http'
import { useMessages } from './useMessages'

/**
 * Hoisted, because `vi.mock` moves above the imports and its factory needs this object.
 */
const realtime = vi.hoisted(() => ({} as { bring: (payload: object) => void; gapEnds: () => void }))
vi.mock('@/app/realtime', () => ({
  listen: (_channel: string, _event: string, callback: () => void) => {
    realtime.bring = callback
    return () => undefined
  },
  onConnectionError: (callback: () => void) => {
    realtime.gapEnds = callback
    return () => undefined
  },
}))

const settled = () => new Promise<void>(done => setTimeout(done))
const message = (id: number) => ({ id, created_at: new Date(id * 60_000).toISOString() })
/**
 * Ascending ids with both ends included: `upTo(50, 31)` is 31 to 50, the newest page of 50
 * messages.
 */
const upTo = (last: number, first = 1) => Array.from({ length: last - first + 1 }, (_, i) => first + i)

/** The number of messages in the thread. Their ids start at 1. */
let written = 0
beforeEach(() => {
  vi.spyOn(http, 'get').mockImplementation(async url => {
    const page = Number(/page=(\d+)/.exec(url)![1])
    const newestFirst = upTo(written).reverse().map(message)
    return { data: { data: newestFirst.slice(20 * (page - 1), 20 * page), meta: { total: written, last_page: Math.ceil(written / 20) } } }
  })
})

function open() {
  // The composable registers clean-up with `onScopeDispose`, which needs an active scope outside a
  // component.
  const conversation = effectScope().run(() => useMessages(1))!
  return { conversation, ids: () => conversation.messages.map(({ id }) => id) }
}

it('loads all missed messages after a long gap, also if a live message came first', async () => {
  written = 50
  const { conversation, ids } = open()
  await settled()
  expect(ids()).toEqual(upTo(50, 31))
  written = 111
  // Message 111 arrives while 51 to 110 are missing. If it counted as known, loading would stop at
  // page 1; instead it continues to page 4, which holds 32 to 51 and overlaps the first load.
  realtime.bring({ message: message(111) })
  realtime.gapEnds()
  await settled()
  expect(ids()).toEqual(upTo(111, 31))
  await conversation.loadOlder()
  expect(ids()[0]).toBeLessThan(31)
})

it('offers no older messages after all have loaded and a new one comes', async () => {
  written = 40
  const { conversation, ids } = open()
  await settled()
  await conversation.loadOlder()
  expect([ids(), conversation.hasOlder]).toEqual([upTo(40), false])
  // With 41 messages the last page becomes 3 instead of 2, although nothing older is left to load.
  written++
  await conversation.loadNewest()
  expect([ids(), conversation.hasOlder]).toEqual([upTo(41), false])
})

it('loads older messages with each press, although many new ones have come', async () => {
  written = 50
  const { conversation, ids } = open()
  await settled()
  for (; written < 90; written++) realtime.bring({ message: message(written + 1) })
  // The 40 live messages have pushed the known ones back: pages 2 and 3 bring nothing new, and
  // page 4 brings 11 to 30.
  await conversation.loadOlder()
  expect(ids()).toEqual(upTo(90, 11))
})

it('loads the messages that events without a text announce, with one more request for all that come during a request', async () => {
  written = 50
  const { ids } = open()
  await settled()
  const requests = vi.mocked(http.get).mockClear()
  // The await between the events lets the first request start, so the other three arrive while it
  // runs.
  for (; written < 54; await Promise.resolve()) {
    written++
    realtime.bring({})
  }
  await settled()
  expect(ids()).toEqual(upTo(54, 31))
  expect(requests).toHaveBeenCalledTimes(2)
})

it('loads an announced message after a few seconds if the first request fails', async () => {
  vi.useFakeTimers()
  written = 50
  const { conversation, ids } = open()
  // Completes the first load; `settled` would hang here, as its timeout is faked too.
  await vi.advanceTimersByTimeAsync(0)
  written++
  vi.mocked(http.get).mockRejectedValueOnce(new Error('offline'))
  realtime.bring({})
  // Long enough for the repeated update, which starts 5 seconds after the failure.
  await vi.advanceTimersByTimeAsync(10_000)
  vi.useRealTimers()
  expect(ids()).toEqual(upTo(51, 31))
  expect(conversation.failed).toBe(false)
})
