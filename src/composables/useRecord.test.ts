/*
 * Checks when `useRecord` keeps, clears or refreshes its record: after failed requests, a change
 * of club or day, and the user's return. Each test runs it in an `effectScope` with a mocked
 * `find`, whose queued answers and number of calls tell which requests were sent. `leaveFor` uses
 * `show` to hide the page, moves the fake clock on and shows the page again, so a test has to
 * switch to fake timers first.
 */
import { AxiosError, type AxiosResponse } from 'axios'
import { createPinia, setActivePinia } from 'pinia'
import { effectScope, nextTick } from 'vue'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { dayOf } from '@/app/dates'
import { useClubStore } from '@/store/club'
import { useNow } from './useNow'
import { useRecord } from './useRecord'

beforeEach(() => setActivePinia(createPinia()))
afterEach(() => void vi.useRealTimers())

/**
 * The fifth argument is the response. Its status is what arrives in `state.status`.
 */
const refusal = (status: number) => new AxiosError('', undefined, undefined, undefined, { status } as AxiosResponse)

it('keeps the record after a failed request, but not after a 404', async () => {
  const find = vi.fn().mockResolvedValue('a match')
  const state = effectScope().run(() => useRecord(() => 1, find))!
  // The immediate watcher has already sent a request. This newer one makes that response count as
  // old.
  await state.reload()
  find.mockRejectedValueOnce(refusal(500))
  await state.reload()
  expect(state).toMatchObject({ record: 'a match', failed: true, status: 500 })
  find.mockRejectedValueOnce(refusal(404))
  await state.reload()
  expect(state).toMatchObject({ record: undefined, failed: true, status: 404 })
})

it('starts empty in another club, but not when the first club becomes known', async () => {
  const club = useClubStore()
  const find = vi.fn().mockResolvedValueOnce('a court').mockRejectedValue(refusal(500))
  const state = effectScope().run(() => useRecord(() => 1, find))!
  await nextTick()
  club.setId(5)
  await nextTick()
  // No club was known before 5, so the watcher returned early. The change from 5 to 7 clears the
  // record and loads again.
  expect(state.record).toBe('a court')
  club.setId(7)
  await nextTick()
  expect(state.record).toBeUndefined()
  expect(find).toHaveBeenCalledTimes(2)
})

function show(visibility: DocumentVisibilityState) {
  // Set before the event, because listeners such as `tick` in `useNow` read it when the event
  // fires.
  vi.spyOn(document, 'visibilityState', 'get').mockReturnValue(visibility)
  document.dispatchEvent(new Event('visibilitychange'))
}

async function leaveFor(minutes: number) {
  show('hidden')
  await vi.advanceTimersByTimeAsync(minutes * 60_000)
  show('visible')
  // Lets the requests sent on the return settle without moving the clock.
  await vi.advanceTimersByTimeAsync(0)
}

it('refreshes when the user comes back, and tries again until the back end responds, but never twice at once', async () => {
  vi.useFakeTimers({ now: new Date('2026-06-01T20:00') })
  show('visible')
  const find = vi.fn().mockResolvedValue('yesterday')
  const scope = effectScope()
  const state = scope.run(() => useRecord(() => 1, find))!

  await leaveFor(4)
  expect(find).toHaveBeenCalledTimes(1)
  await leaveFor(6)
  expect(find).toHaveBeenCalledTimes(2)

  // Answers for calls 3, 4 and 5: on the return, one minute later and two minutes later.
  find.mockRejectedValueOnce(new Error('no network yet')).mockRejectedValueOnce(refusal(429)).mockResolvedValue('today')
  await leaveFor(600)
  expect(find).toHaveBeenCalledTimes(3)
  await vi.advanceTimersByTimeAsync(60_000)
  // `refresh` returns false for both temporary errors and leaves the state alone, so the old
  // record stays without an error.
  expect(state).toMatchObject({ record: 'yesterday', loading: false, failed: false })
  await vi.advanceTimersByTimeAsync(60_000)
  expect(state.record).toBe('today')
  await vi.advanceTimersByTimeAsync(600_000)
  expect(find).toHaveBeenCalledTimes(5)

  // Requests wait while the sign-in has expired.
  let signIn!: (record: string) => void
  find.mockReturnValueOnce(new Promise(done => (signIn = done)))
  await leaveFor(70)
  await vi.advanceTimersByTimeAsync(600_000)
  await leaveFor(600)
  // Call 6 is still pending, so the second return sends nothing. Once it is answered, exactly one
  // more call follows.
  expect(find).toHaveBeenCalledTimes(6)
  signIn('yesterday')
  await vi.advanceTimersByTimeAsync(600_000)
  expect(find).toHaveBeenCalledTimes(7)

  // A request of the lost connection fails only after the network is back.
  let fail!: () => void
  find.mockReturnValueOnce(new Promise((_, reject) => (fail = reject)))
  await leaveFor(70)
  // Offline comes first: a watcher of `online` runs only when the value changes, and the listener
  // reads `navigator.onLine`.
  for (const isOnline of [false, true]) {
    vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(isOnline)
    window.dispatchEvent(new Event(isOnline ? 'online' : 'offline'))
  }
  fail()
  await vi.advanceTimersByTimeAsync(0)
  // Call 8 has failed and call 9 follows at once, not after a minute.
  expect(find).toHaveBeenCalledTimes(9)
  scope.stop()
})

it('loads the record of a new day again within a minute if that fails when the user comes back', async () => {
  vi.useFakeTimers({ now: new Date('2026-06-01T20:00') })
  show('visible')
  const find = vi.fn().mockImplementation(async day => day)
  const scope = effectScope()
  const state = scope.run(() => {
    const now = useNow()
    return useRecord(() => dayOf(now.value), find)
  })!
  await vi.advanceTimersByTimeAsync(0)
  find.mockRejectedValueOnce(new Error('no network yet'))
  // Ten hours after 20:00 it is 06:00 on the next day. `now` stands still while the page is
  // hidden, so the key changes on the return, and the new day's first request gets the rejection.
  await leaveFor(600)
  expect(state.failed).toBe(true)
  await vi.advanceTimersByTimeAsync(60_000)
  expect(state).toMatchObject({ record: '2026-06-02', failed: false })
  scope.stop()
})
