import { createPinia, setActivePinia } from 'pinia'
import { expect, it, vi } from 'vitest'
import { loadReport } from './loadReport'
import { http } from '@/app/http'

const booked = (id: number, court?: number) => ({ id, court: court ? { id: court } : null, from: '2026-07-01T16:00:00Z', to: '2026-07-01T17:00:00Z' })
const cancelled = (id: number, deleted_at: string) => ({ ...booked(id, 1), deleted_at })

/** Two pages of cancellations, the last one first, and bookings on an open, a closed and a deleted court. */
function answer(url: string) {
  const asked = new URLSearchParams(url.split('?')[1])
  if (url.startsWith('v2/court')) return [{ id: 1 }, ...(asked.get('filter[is_active]') ? [] : [{ id: 2 }])]
  if (!asked.get('filter[canceled]')) {
    const ids = asked.get('filter[court]')?.split(',').map(Number)
    return { data: [booked(1, 1), booked(2, 2), booked(3)].filter(({ court }) => !ids || ids.includes(court?.id ?? 0)), meta: { total: 3, last_page: 1 } }
  }
  const pages = [[cancelled(9, '2026-07-02T09:00:00Z'), cancelled(8, '2026-07-01T09:00:00Z')], [cancelled(7, '2026-07-01T08:00:00Z'), cancelled(6, '2026-06-30T08:00:00Z')]]
  return { data: pages[Number(asked.get('page')) - 1], meta: { total: 9, last_page: 3 } }
}

it.each([['active', [1, 3]], ['all', [1, 2, 3]], ['1', [1]]])('a report of %s courts keeps their bookings, and counts cancellations by their own day', async (courts, ids) => {
  setActivePinia(createPinia())
  vi.spyOn(http, 'get').mockImplementation(async url => ({ data: answer(url) }))
  const report = await loadReport({ period: '2026-07-01,2026-07-02', courts })
  expect(report.bookings.map(({ id }) => id)).toEqual(ids)
  expect(report.cancelled.map(({ id }) => id)).toEqual([8, 7])
})
