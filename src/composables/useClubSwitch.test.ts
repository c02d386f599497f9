/*
 * Checks which hosts `clubAddress` turns into an address, and what `switchClub` does on a phone
 * when the other club loads or fails to. Both parts prepare shared state before each test: the
 * global `settings`, or a new store with a current club.
 */
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { clubAddress, useClubSwitch } from './useClubSwitch'
import { http } from '@/app/http'
import { settings } from '@/app/settings'
import { useClubStore } from '@/store/club'

// Without this, `switchClub` would take the web branch and call `location.assign`.
vi.mock('@/app/phone', () => ({ isPhone: () => true }))

describe('the address of a club', () => {
  beforeEach(() => {
    const before = { ...settings }
    Object.assign(settings, { serviceDomain: 'club.test', portalUrl: 'https://portal.test' })
    // Vitest runs a function returned from `beforeEach` after the test.
    return () => Object.assign(settings, before)
  })

  // The dot put before the host matters: `.evilclub.test` doesn't end with `.club.test`, but
  // `.club.test` does.
  it.each([
    ['sutla.club.test', 'https://sutla.club.test'],
    ['club.test', 'https://club.test'],
    ['portal.test', 'https://portal.test'],
    ['evil.test', undefined],
    ['evilclub.test', undefined],
    ['evil.test/.club.test', undefined],
    ['evil.test#.club.test', undefined],
    ['user@evil.test:.club.test', undefined],
    ['club.test.evil.test', undefined],
    ['', undefined],
  ])('at "%s" is %s', (host, address) => expect(clubAddress(host)).toBe(address))
})

describe('on a phone', () => {
  beforeEach(() => {
    setActivePinia(createPinia())
    // `switchClub` takes an unchanged `last_update` as a failed load.
    useClubStore().$patch({ id: 1, name: 'Sutla', last_update: 5 })
  })

  it('a user switches to another club', async () => {
    vi.spyOn(http, 'get').mockResolvedValue({ data: { id: 3, name: 'Drava' } })
    await useClubSwitch()({ id: 3, host: 'drava.club.test' })
    expect(useClubStore()).toMatchObject({ id: 3, name: 'Drava' })
  })

  it('a user keeps the current club if the other one can’t be loaded', async () => {
    vi.spyOn(http, 'get').mockRejectedValue(new Error('offline'))
    await useClubSwitch()({ id: 3, host: 'drava.club.test' })
    expect(useClubStore()).toMatchObject({ id: 1, name: 'Sutla' })
  })
})
