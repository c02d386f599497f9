/*
 * Drives `useList` through paging, reloading, refreshing and changes of the club, with a back end
 * that answers only on demand. Requests are recorded in the order they are sent, so a test picks
 * one by its index and can answer late, out of order or with an error. Settling a request also
 * waits for the list to process it, so expectations can follow directly.
 */
import { createPinia, setActivePinia } from 'pinia'
import { effectScope, nextTick, ref } from 'vue'
import { beforeEach, expect, it, vi } from 'vitest'
import { http } from '@/app/http'
import { BaseModel } from '@/models/BaseModel'
import { useClubStore } from '@/store/club'
import { useList } from './useList'

beforeEach(() => setActivePinia(createPinia()))

class Ad extends BaseModel {
  static resource = 'classified'
}

/** A back end that responds when the test calls `respond` or `fail`. */
function slowBackEnd() {
  const requests: { url: string; respond: (ids: number[], last_page?: number) => Promise<void>; fail: () => Promise<void> }[] = []
  vi.spyOn(http, 'get').mockImplementation(url => new Promise((resolve, reject) => {
    // A timer callback runs after the pending promise callbacks, so the list has handled the
    // response by then.
    const settled = () => new Promise<void>(done => setTimeout(done))
    requests.push({
      url,
      respond: (ids, last_page = 1) => {
        resolve({ data: { data: ids.map(id => ({ id })), meta: { total: ids.length, last_page } } })
        return settled()
      },
      fail: () => {
        reject(new Error('offline'))
        return settled()
      },
    })
  }))
  return requests
}

const inScope = <T>(work: () => T) => effectScope().run(work)!
const ids = (list: { items: Ad[] }) => list.items.map(ad => ad.id)

it('loads page after page, and a failed page again', async () => {
  const requests = slowBackEnd()
  const list = inScope(() => useList(() => Ad.query()))
  expect(list.notLoaded).toBe(true)
  await requests[0]!.respond([1, 2], 3)
  list.more()
  // The first call has already set `loading`, so this one sends nothing.
  list.more()
  expect(requests).toHaveLength(2)
  await requests[1]!.fail()
  expect(list).toMatchObject({ failed: true, loading: false })
  // The failed page is still the next one, so this asks for page 2 again.
  list.more()
  expect(requests[2]!.url).toContain('page=2')
  await requests[2]!.respond([3], 3)
  list.more()
  await requests[3]!.respond([4], 3)
  expect(ids(list)).toEqual([1, 2, 3, 4])
  // Page 3 of 3 has loaded, so the list is complete and no fifth request follows.
  list.more()
  expect(requests).toHaveLength(4)
})

it('drops the response to an older request', async () => {
  const requests = slowBackEnd()
  const name = ref('a')
  const list = inScope(() => useList(() => Ad.where('name', name.value)))
  name.value = 'b'
  await nextTick()
  await requests[1]!.respond([2])
  // The answer for "a" arrives last, but its request number is no longer the latest, so its row is
  // ignored.
  await requests[0]!.respond([1])
  expect(ids(list)).toEqual([2])
})

it('keeps the shown rows while it reloads, and requests the first page again if that failed', async () => {
  const requests = slowBackEnd()
  const list = inScope(() => useList(() => Ad.query()))
  await requests[0]!.respond([1], 2)
  list.reload()
  expect(ids(list)).toEqual([1])
  await requests[1]!.fail()
  // `reload` had set the next page back to 1 before it failed. Going on to page 2 would append
  // rows to a list that was never reloaded.
  list.more()
  expect(requests[2]!.url).toContain('page=1')
})

it('refreshes all loaded pages, then continues with the next one', async () => {
  const requests = slowBackEnd()
  const list = inScope(() => useList(() => Ad.query()))
  await requests[0]!.respond([1, 2], 3)
  list.more()
  await requests[1]!.respond([3, 4], 3)
  list.refresh()
  // The user reaches the end of the list: the next page must not cancel the refresh.
  list.more()
  expect(ids(list)).toEqual([1, 2, 3, 4])
  // A refresh sends one request for each loaded page, here two, and replaces the rows once both
  // have arrived. Only then does the waiting `more` ask for page 3.
  await Promise.all([requests[2]!.respond([1, 3], 3), requests[3]!.respond([4, 5], 3)])
  expect(ids(list)).toEqual([1, 3, 4, 5])
  expect(requests[4]!.url).toContain('page=3')
})

it('shows a row only once if a new row has moved it to the next page, also after a refresh', async () => {
  const requests = slowBackEnd()
  const list = inScope(() => useList(() => Ad.query()))
  await requests[0]!.respond([3, 2], 2)
  list.more()
  await requests[1]!.respond([2, 1], 2)
  expect(ids(list)).toEqual([3, 2, 1])
  list.refresh()
  // The new row 4 pushes 3 to the end of page 1, while page 2 still begins with it. The combined
  // 4, 3, 3, 2 becomes 4, 3, 2.
  await Promise.all([requests[2]!.respond([4, 3], 3), requests[3]!.respond([3, 2], 3)])
  expect(ids(list)).toEqual([4, 3, 2])
})

it('starts empty in another club even with the same query, but not when the first club becomes known', async () => {
  const requests = slowBackEnd()
  const club = useClubStore()
  const list = inScope(() => useList(() => Ad.query()))
  await requests[0]!.respond([1])
  // No club was known before, so the loaded rows count as those of club 5 and stay. The later
  // change from 5 to 7 clears them, although the query's URL is the same.
  club.setId(5)
  await nextTick()
  expect(requests).toHaveLength(1)
  club.setId(7)
  await nextTick()
  expect(list).toMatchObject({ items: [], notLoaded: true })
  await requests[1]!.fail()
  expect(list).toMatchObject({ items: [], failed: true })
})
