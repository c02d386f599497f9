/*
 * Tests report loading against a fake HTTP adapter that records each URL and answers from a small
 * fixed set of courts, bookings and cancellations. The first test checks which rows a report
 * contains and how few requests it takes. The second checks when `lastReport` reuses a loaded
 * report, by counting the requests that a repeated call makes.
 */
import { createPinia, setActivePinia } from 'pinia'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { lastReport, loadedPart, loadReport } from './loadReport'
import { http } from '@/app/http'
import { useClubStore } from '@/store/club'

/**
 * The only price equals the id, so the paid amount in a report tells which booking it came from.
 */
const booked = (id: number, court?: number) =>
  ({ id, court: court ? { id: court } : null, from: '2026-07-01T16:00:00Z', to: '2026-07-01T17:00:00Z', players: [], prices: [id], is_paid: true })
const cancelled = (id: number, deleted_at: string) => ({ ...booked(id, 1), deleted_at })

/** Responds with cancellations, latest first, and with bookings on an open, a closed and a deleted court. Court 3 has none. */
function respond(url: string) {
  const params = new URLSearchParams(url.split('?')[1])
  const page = Number(params.get('page')) - 1
  if (url.startsWith('v2/court')) return [{ id: 1, is_active: true }, { id: 2, is_active: false }, { id: 3, is_active: false }]
  // One booking per page: all courts give seven pages, court 1 gives five. With the delayed
  // responses this shows a page that is lost or out of order. Booking 3 has no court, so a filter
  // by court leaves it out.
  if (!params.get('filter[canceled]')) {
    const ids = params.get('filter[court]')?.split(',').map(Number)
    const rows = [booked(1, 1), booked(2, 2), booked(3), booked(4, 1), booked(5, 1), booked(6, 1), booked(7, 1)]
      .filter(({ court }) => !ids || ids.includes(court?.id ?? 0))
    return { data: [rows[page]], meta: { total: rows.length, last_page: rows.length } }
  }
  // Pages 3 to 30 all repeat cancellation 5, which is older than the period.
  const pages = [[cancelled(9, '2026-07-02T09:00:00Z'), cancelled(8, '2026-07-01T09:00:00Z')], [cancelled(7, '2026-07-01T08:00:00Z'), cancelled(6, '2026-06-30T08:00:00Z')]]
  return { data: pages[page] ?? [cancelled(5, '2026-06-29T08:00:00Z')], meta: { total: 59, last_page: 30 } }
}

let requests: string[]
beforeEach(() => {
  // Only the date is faked, so timers and promises run normally.
  vi.useFakeTimers({ toFake: ['Date'] })
  setActivePinia(createPinia())
  requests = []
  http.defaults.adapter = async config => {
    requests.push(config.url!)
    // Responds to the first requests last.
    for (let i = requests.length; i < 40; i++) await Promise.resolve()
    return { data: config.method === 'get' ? respond(config.url!) : {}, status: 200, statusText: '', headers: {}, config }
  }
})
afterEach(() => void vi.useRealTimers())

const filters = { period: '2026-07-01,2026-07-02', courts: 'all' }

// Court 2 is closed but has a booking, so it is listed among the active ones; court 3 is closed
// and has none.
it.each([
  ['active', [1, 2], [1, 2, 3, 4, 5, 6, 7]],
  ['all', [1, 2, 3], [1, 2, 3, 4, 5, 6, 7]],
  ['1', [1], [1, 4, 5, 6, 7]],
])('a report on %s courts contains their bookings, and the cancellations made in its period', async (courts, listed, ids) => {
  const report = await loadReport({ ...filters, courts })
  expect(report.courts.map(({ id }) => id)).toEqual(listed)
  expect(report.bookings.map(({ paid }) => paid)).toEqual(ids)
  // Cancellation 9 was made after the period and 6 before it. The two that count, 8 and 7, are on
  // different pages.
  expect(report.cancelled.map(({ id }) => id)).toEqual([8, 7])
  // Cancellations alone have 30 pages, so loading must stop once they are older than the period.
  expect(requests.length).toBeLessThan(20)
})

it('a report with the same filters is not loaded again, until its figures may have changed', async () => {
  const loadsAgain = async () => {
    requests = []
    await lastReport(filters)
    return requests.length > 0
  }
  expect(await loadsAgain()).toBe(true)
  expect(loadedPart.value).toBe(1)
  expect(await loadsAgain()).toBe(false)

  // This request changes no figures and must keep the report; the payment below must discard it.
  await http.post('broadcasting/auth')
  expect(await loadsAgain()).toBe(false)
  await http.post('v2/reservation/3/payment')
  expect(await loadsAgain()).toBe(true)

  useClubStore().setId(2)
  expect(await loadsAgain()).toBe(true)
  // Ten minutes later the report is too old to be reused, though nothing was sent.
  vi.setSystemTime(Date.now() + 10 * 60_000)
  expect(await loadsAgain()).toBe(true)

  // A failed load must not be kept: the same filters succeed once the adapter is back. Court 1
  // alone wasn't asked for before, so no earlier report can answer.
  const { adapter } = http.defaults
  http.defaults.adapter = () => Promise.reject(new Error('offline'))
  await expect(lastReport({ ...filters, courts: '1' })).rejects.toThrow('offline')
  http.defaults.adapter = adapter
  await expect(lastReport({ ...filters, courts: '1' })).resolves.toBeTruthy()
})
