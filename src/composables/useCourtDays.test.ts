/*
 * Runs `useCourtDays` against a fake back end and fake realtime channels. `http.get` puts each
 * request into `requests` and leaves it open until the test answers it by index, so a test decides
 * the order of responses and what happens between them. `open` runs the composable in an effect
 * scope in place of a component, and calling a function from `realtime.listeners` plays the
 * announcement of a booking.
 */
import { createPinia, setActivePinia } from 'pinia'
import { effectScope, nextTick, ref } from 'vue'
import { beforeEach, expect, it, onTestFinished, vi } from 'vitest'
import { http } from '@/app/http'
import { useClubStore } from '@/store/club'
import { useCourtDays } from './useCourtDays'
import { useSave } from './useSave'

/**
 * Vitest moves `vi.mock` above the imports, so what its factory uses has to be hoisted too.
 */
const realtime = vi.hoisted(() => ({ listeners: new Map<string, () => void>() }))
vi.mock('@/app/realtime', () => ({
  listen: (channel: string, _event: string, callback: () => void) => {
    realtime.listeners.set(channel, callback)
    // Unsubscribing removes the entry, so the keys of the map are the channels still listened to.
    return () => realtime.listeners.delete(channel)
  },
  onConnectionError: () => () => undefined,
}))

/**
 * A timer runs after the promise callbacks that are already waiting, so a response has been
 * processed by then. It would hang with fake timers: tests that use them don't await `respond` or
 * `fail`, but advance the clock by 0.
 */
const settled = () => new Promise<void>(done => setTimeout(done))
const requests: { url: string; respond: (...bookings: number[]) => Promise<void>; fail: () => Promise<void> }[] = []

/** Two courts with two slots each. `bookings` are the ids of the bookings on the first court. */
const courts = (bookings: number[]) => [1, 2].map(id => ({
  id, name: `Court ${id}`, reservation_duration: 60,
  parsed_reservations: Object.fromEntries([800, 900].map((time, i) => [time, { id: (id === 1 && bookings[i]) || 0, time, players: [] }])),
}))

beforeEach(() => {
  setActivePinia(createPinia())
  useClubStore().setId(1)
  // The array is a shared constant, so it is emptied in place to make the indexes start at 0 in
  // each test.
  requests.length = 0
  realtime.listeners.clear()
  vi.spyOn(http, 'get').mockImplementation(url => new Promise((resolve, reject) => requests.push({
    url,
    respond: (...bookings) => (resolve({ data: { data: courts(bookings) } }), settled()),
    fail: () => (reject(new Error('offline')), settled()),
  })))
})

function open(day = ref('2026-06-01')) {
  const scope = effectScope()
  onTestFinished(() => scope.stop())
  return { day, scope, days: scope.run(() => useCourtDays(() => day.value))! }
}
/**
 * The ids in order of court and time, 0 for a free slot: [5, 0, 0, 0] is booking 5 at 800 on the
 * first court.
 */
const booked = (days: ReturnType<typeof useCourtDays>) =>
  days.courts.flatMap(court => Object.values(court.parsed_reservations).map(({ id }) => id))

it('another day starts empty and never shows the slots of the previous one', async () => {
  const { day, days } = open()
  await requests[0]!.respond(5)
  expect(booked(days)).toEqual([5, 0, 0, 0])

  day.value = '2026-06-02'
  await nextTick()
  expect(days).toMatchObject({ courts: [], loading: true })
  // While the new day loads, `outline` still has both courts, but with booking 5 replaced by a
  // free slot.
  expect(days.outline.map(court => court.parsed_reservations[800]?.id)).toEqual([0, 0])

  day.value = '2026-06-03'
  await nextTick()
  // The response for June 2 arrives when June 3 is already shown, and must be dropped.
  await requests[1]!.respond(6)
  expect(days.courts).toEqual([])
  await requests[2]!.fail()
  expect(days).toMatchObject({ courts: [], loading: false, failed: true })

  days.reload()
  await requests[3]!.respond(7)
  expect(days.failed).toBe(false)
  expect(booked(days)).toEqual([7, 0, 0, 0])
})

it('several bookings at once cause one more request, and unchanged courts and slots stay the same objects', async () => {
  const { days } = open()
  await requests[0]!.respond(5)
  const [first, second] = days.courts
  const announce = realtime.listeners.get('courts.1.2026-06-01')!
  announce()
  announce()
  announce()
  // The first announcement started the second request. The other two came while it was running and
  // wait for its end, where they share one follow-up.
  expect(requests).toHaveLength(2)
  await requests[1]!.respond(5)
  expect(days.courts).toEqual([first, second])
  expect(days.courts[0]).toBe(first)
  expect(requests).toHaveLength(3)
  await requests[2]!.respond(5, 6)
  expect(requests).toHaveLength(3)
  expect(booked(days)).toEqual([5, 6, 0, 0])
  // Only the slot at 900 has changed, so the first court is a new object that keeps its old slot
  // at 800.
  expect(days.courts[0]!.parsed_reservations[800]).toBe(first!.parsed_reservations[800])
  expect(days.courts[1]).toBe(second)
})

it('a save ends with the response to its own reload, although other members book during each request', async () => {
  const { days, scope } = open()
  await requests[0]!.respond()
  const announce = realtime.listeners.get('courts.1.2026-06-01')!
  const { busy, save } = scope.run(useSave)!
  // Not awaited: the save stays busy until its reload, the second request, is answered.
  save(async () => undefined, { reload: days.reload })
  await settled()
  announce()
  await requests[1]!.respond(5)
  // The announcement during the reload has started a third request by now, but neither `busy` nor
  // `loading` waits for it.
  expect([busy.value, days.loading, booked(days)]).toEqual([false, false, [5, 0, 0, 0]])
  announce()
  await requests[2]!.respond(5, 6)
  expect(booked(days)).toEqual([5, 6, 0, 0])
  // The first load, the save's reload, and one follow-up for each of the two announcements.
  expect(requests).toHaveLength(4)
})

it('a failed update of loaded courts is repeated after 5 seconds, and only shown if it fails again', async () => {
  const { days } = open()
  await requests[0]!.respond(5)
  // Only now, because awaiting `respond` above needs a real timer.
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  const announce = realtime.listeners.get('courts.1.2026-06-01')!
  announce()
  requests[1]!.fail()
  await vi.advanceTimersByTimeAsync(0)
  // An announcement during the pause doesn't bring the repetition forward: there are still two
  // requests after 4900 ms, and the third comes at 5000.
  announce()
  await vi.advanceTimersByTimeAsync(4900)
  expect(days.failed).toBe(false)
  expect(requests).toHaveLength(2)
  await vi.advanceTimersByTimeAsync(100)
  requests[2]!.fail()
  await vi.advanceTimersByTimeAsync(0)
  expect(days.failed).toBe(true)
  // The bookings loaded before stay visible next to the failure.
  expect(booked(days)).toEqual([5, 0, 0, 0])
})

it('on a first visit, courts that can’t load because the club is unknown count as failed', async () => {
  // Replaces the club id from `beforeEach`. Without an id, the club itself is requested first, and
  // no courts are.
  useClubStore().setId(0)
  const { days } = open()
  expect(requests.map(({ url }) => url)).toEqual(['v2/club/this'])
  await requests[0]!.fail()
  expect(days).toMatchObject({ loading: false, failed: true })
})

it('listens to the bookings of the shown day only, and stops when the component closes', async () => {
  const { day, scope } = open()
  day.value = '2026-06-02'
  await nextTick()
  // The channel of June 1 is gone, so changing the day also unsubscribes.
  expect([...realtime.listeners.keys()]).toEqual(['courts.1.2026-06-02'])
  scope.stop()
  expect(realtime.listeners.size).toBe(0)
})

it('a new day that fails to load when the user comes back is loaded again within a minute', async () => {
  vi.useFakeTimers({ now: new Date('2026-06-01T20:00') })
  onTestFinished(() => void vi.useRealTimers())
  const visibility = vi.spyOn(document, 'visibilityState', 'get')
  const show = (state: DocumentVisibilityState) => {
    visibility.mockReturnValue(state)
    document.dispatchEvent(new Event('visibilitychange'))
  }
  show('visible')
  const { day, days } = open()
  requests[0]!.respond(5)
  show('hidden')
  // Twelve hours in the background take the clock from 20:00 to 08:00 on June 2.
  await vi.advanceTimersByTimeAsync(12 * 3_600_000)
  day.value = '2026-06-02'
  show('visible')
  await vi.advanceTimersByTimeAsync(0)
  requests[1]!.fail()
  // Nobody calls `reload` here: the third request has to come by itself within this minute, or
  // `requests[2]` would be undefined.
  await vi.advanceTimersByTimeAsync(60_000)
  requests[2]!.respond(6)
  await vi.advanceTimersByTimeAsync(0)
  expect(days).toMatchObject({ loading: false, failed: false })
  expect(booked(days)).toEqual([6, 0, 0, 0])
})
