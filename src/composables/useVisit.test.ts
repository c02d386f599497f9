/*
 * Runs `startVisit` against the real router and stores, with GET requests mocked, and checks where
 * a visitor without a club is sent and which address is remembered for later.
 */
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, it, vi } from 'vitest'
import type { Ref } from 'vue'
import { startVisit } from './useVisit'
import { http } from '@/app/http'
import { router } from '@/router'
import { useLoginStore } from '@/store/login'

beforeEach(() => {
  setActivePinia(createPinia())
  // No response carries a club id, so `requireClub` has to decide by the current path.
  vi.spyOn(http, 'get').mockResolvedValue({ data: {} })
})

it.each([
  ['/clubs/4', ['/login/club'], '/clubs/4'],
  ['/login/social/error?message=x', [], '/'],
])('a visitor without a club opens %s, is redirected to %j and returns to %s', async (address, redirects, back) => {
  // Sets the page directly: loading its code would take too long.
  ;(router as { currentRoute: Ref }).currentRoute.value = router.resolve(address)
  const replace = vi.spyOn(router, 'replace').mockResolvedValue(undefined)
  await startVisit()
  expect(replace.mock.calls).toEqual(redirects.map(to => [to]))
  // On a login page `requireClub` returns before it writes `back`, which stays '/'.
  expect(useLoginStore().back).toBe(back)
})
