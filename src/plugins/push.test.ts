/*
 * Runs the step with the real router and a mocked counter, one first address per case.
 */
import { createPinia, setActivePinia } from 'pinia'
import { createApp } from 'vue'
import { expect, it, vi } from 'vitest'
import { push } from './push'
import { settings } from '@/app/settings'
import { countVisits } from '@/app/visitCount'
import { router } from '@/router'
import { firstPageShown } from '@/router/firstPage'

vi.mock('@/app/visitCount', () => ({ countVisits: vi.fn() }))
vi.mock('@/router/firstPage', () => ({ firstPageShown: () => new Promise(done => setTimeout(done)) }))

it.each([
  ['/courts', 1],
  ['/login', 1],
  ['/login/reset/abc', 0],
  ['/fr/login/reset/abc', 0],
  ['/login/social?token=abc', 0],
])('analytics count a visit only if its first address contains no token: %s', async (address, visits) => {
  vi.mocked(countVisits).mockClear()
  setActivePinia(createPinia())
  // The flag that stops counting stays on `window` under this id, so a shared id would silence
  // later cases.
  settings.push.measurementId = address
  push(createApp({}))
  // Added after the guard from `push`, which therefore still sees the address before this one
  // cancels the navigation.
  const stopLoading = router.beforeEach(() => false)
  await router.push(address)
  await firstPageShown()
  await vi.dynamicImportSettled()
  stopLoading()
  expect(countVisits).toHaveBeenCalledTimes(visits)
})
