import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, it, vi } from 'vitest'
import type { Ref } from 'vue'
import { startVisit } from './useVisit'
import { http } from '@/app/http'
import { router } from '@/router'
import { useLoginStore } from '@/store/login'

beforeEach(() => {
  setActivePinia(createPinia())
  vi.spyOn(http, 'get').mockResolvedValue({ data: {} })
})

it.each([
  ['/clubs/4', ['/login/club'], '/clubs/4'],
  ['/login/social/error?message=x', [], '/'],
])('without a club, a visit that begins on %s leads to %j and then to %s', async (address, led, back) => {
  // Without the page's code, which would take its time.
  ;(router as { currentRoute: Ref }).currentRoute.value = router.resolve(address)
  const replace = vi.spyOn(router, 'replace').mockResolvedValue(undefined)
  await startVisit()
  expect(replace.mock.calls).toEqual(led.map(to => [to]))
  expect(useLoginStore().back).toBe(back)
})
