import { afterEach, beforeEach, expect, it } from 'vitest'
import { clubAddress } from './useClubSwitch'
import { settings } from '@/app/settings'

const before = { ...settings }
beforeEach(() => Object.assign(settings, { serviceDomain: 'club.test', portalUrl: 'https://my.club.test' }))
afterEach(() => Object.assign(settings, before))

it.each([
  ['sutla.club.test', 'https://sutla.club.test'],
  ['club.test', 'https://club.test'],
  ['evil.test', undefined],
  ['evilclub.test', undefined],
  ['evil.test/.club.test', undefined],
  ['evil.test#.club.test', undefined],
  ['user@evil.test:.club.test', undefined],
  ['club.test.evil.test', undefined],
  ['', undefined],
])('the club at "%s" opens at %s', (host, address) => expect(clubAddress(host)).toBe(address))
