/*
 * Counts the requests that `useFreshClub` sends under fake timers, with a mocked page visibility
 * and a mocked `http.get`. The count is cumulative, so each step builds on the one before.
 */
import { createPinia, setActivePinia } from 'pinia'
import { effectScope } from 'vue'
import { expect, it, onTestFinished, vi } from 'vitest'
import { http } from '@/app/http'
import { useFreshClub } from './useFreshClub'

function show(visibility: DocumentVisibilityState) {
  vi.spyOn(document, 'visibilityState', 'get').mockReturnValue(visibility)
  document.dispatchEvent(new Event('visibilitychange'))
}

it('loads the club every 90 seconds while the page is visible, and when the user comes back, but never twice at once', async () => {
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  setActivePinia(createPinia())
  show('visible')
  const get = vi.spyOn(http, 'get').mockImplementation(async () => ({ data: { id: 1 } }))
  const scope = effectScope()
  scope.run(useFreshClub)
  // Three requests: one at the start, then one each after 90 and 180 seconds.
  await vi.advanceTimersByTimeAsync(180_000)
  expect(get).toHaveBeenCalledTimes(3)

  show('hidden')
  await vi.advanceTimersByTimeAsync(600_000)
  expect(get).toHaveBeenCalledTimes(3)
  show('visible')
  await vi.advanceTimersByTimeAsync(0)
  expect(get).toHaveBeenCalledTimes(4)

  // After the sign-in has expired, a request waits until the user signs in again. That can take days.
  let fail = () => {}
  // Stays pending until `fail` is called. The hour that follows contains 40 ticks, but only the
  // first of them sends a request.
  get.mockImplementation(() => new Promise((_, reject) => (fail = () => reject(new Error('signed out')))))
  await vi.advanceTimersByTimeAsync(3_600_000)
  expect(get).toHaveBeenCalledTimes(5)
  fail()
  await vi.advanceTimersByTimeAsync(0)
  expect(get).toHaveBeenCalledTimes(5)

  scope.stop()
  // No request is pending any more, so a timer that outlived the scope could send a sixth one
  // here.
  await vi.advanceTimersByTimeAsync(600_000)
  expect(get).toHaveBeenCalledTimes(5)
})
