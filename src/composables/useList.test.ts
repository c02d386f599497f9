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

/** A back end that answers when the test says so. */
function slowBackEnd() {
  const questions: { url: string; answer: (ids: number[], last_page?: number) => Promise<void>; fail: () => Promise<void> }[] = []
  vi.spyOn(http, 'get').mockImplementation(url => new Promise((resolve, reject) => {
    const settled = () => new Promise<void>(done => setTimeout(done))
    questions.push({
      url,
      answer: (ids, last_page = 1) => {
        resolve({ data: { data: ids.map(id => ({ id })), meta: { total: ids.length, last_page } } })
        return settled()
      },
      fail: () => {
        reject(new Error('offline'))
        return settled()
      },
    })
  }))
  return questions
}

const inScope = <T>(work: () => T) => effectScope().run(work)!
const ids = (list: { items: Ad[] }) => list.items.map(ad => ad.id)

it('adds page after page and asks for a failed one again', async () => {
  const questions = slowBackEnd()
  const list = inScope(() => useList(() => Ad.query()))
  expect(list.notLoaded).toBe(true)
  await questions[0]!.answer([1, 2], 3)
  list.more()
  list.more()
  expect(questions).toHaveLength(2)
  await questions[1]!.fail()
  expect(list).toMatchObject({ failed: true, loading: false })
  list.more()
  expect(questions[2]!.url).toContain('page=2')
  await questions[2]!.answer([3], 3)
  list.more()
  await questions[3]!.answer([4], 3)
  expect(ids(list)).toEqual([1, 2, 3, 4])
  list.more()
  expect(questions).toHaveLength(4)
})

it('drops the answer to an older question', async () => {
  const questions = slowBackEnd()
  const name = ref('a')
  const list = inScope(() => useList(() => Ad.where('name', name.value)))
  name.value = 'b'
  await nextTick()
  await questions[1]!.answer([2])
  await questions[0]!.answer([1])
  expect(ids(list)).toEqual([2])
})

it('keeps what is shown while it reloads, and tries the first page again when that failed', async () => {
  const questions = slowBackEnd()
  const list = inScope(() => useList(() => Ad.query()))
  await questions[0]!.answer([1], 2)
  list.reload()
  expect(ids(list)).toEqual([1])
  await questions[1]!.fail()
  list.more()
  expect(questions[2]!.url).toContain('page=1')
})

it('asks for all pages anew that are there, and goes on after them', async () => {
  const questions = slowBackEnd()
  const list = inScope(() => useList(() => Ad.query()))
  await questions[0]!.answer([1, 2], 3)
  list.more()
  await questions[1]!.answer([3, 4], 3)
  list.refresh()
  // The end of the list came into view: the next page must not replace the refresh.
  list.more()
  expect(ids(list)).toEqual([1, 2, 3, 4])
  await Promise.all([questions[2]!.answer([1, 3], 3), questions[3]!.answer([4, 5], 3)])
  expect(ids(list)).toEqual([1, 3, 4, 5])
  expect(questions[4]!.url).toContain('page=3')
})

it('shows a row once that something new has pushed to the next page, and also when all are asked for again', async () => {
  const questions = slowBackEnd()
  const list = inScope(() => useList(() => Ad.query()))
  await questions[0]!.answer([3, 2], 2)
  list.more()
  await questions[1]!.answer([2, 1], 2)
  expect(ids(list)).toEqual([3, 2, 1])
  list.refresh()
  await Promise.all([questions[2]!.answer([4, 3], 3), questions[3]!.answer([3, 2], 3)])
  expect(ids(list)).toEqual([4, 3, 2])
})

it('starts empty in another club, though the query is the same, but not when the first club becomes known', async () => {
  const questions = slowBackEnd()
  const club = useClubStore()
  const list = inScope(() => useList(() => Ad.query()))
  await questions[0]!.answer([1])
  club.setId(5)
  await nextTick()
  expect(questions).toHaveLength(1)
  club.setId(7)
  await nextTick()
  expect(list).toMatchObject({ items: [], notLoaded: true })
  await questions[1]!.fail()
  expect(list).toMatchObject({ items: [], failed: true })
})
