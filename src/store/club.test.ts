/*
 * Checks with a fake clock that overlapping loads of the club share one request, and that a record
 * older than a minute is loaded again.
 */
import { createPinia, setActivePinia } from 'pinia'
import { expect, it, onTestFinished, vi } from 'vitest'
import { http } from '@/app/http'
import { useClubStore } from './club'

it('a screen that needs the current weather shares a pending request, and loads the club again after a minute', async () => {
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  setActivePinia(createPinia())
  const club = useClubStore()
  // The weather is the number of requests so far, so it tells which response filled the store.
  const get = vi.spyOn(http, 'get').mockImplementation(async () => ({ data: { id: 1, weather: get.mock.calls.length } }))
  club.init_club()
  await club.keepFresh()
  await club.keepFresh()
  expect(club.weather).toBe(1)
  await vi.advanceTimersByTimeAsync(61_000)
  await club.keepFresh()
  expect(club.weather).toBe(2)
})
