/*
 * Checks the `srcset` of stored pictures and the choice of faces for users and teams. The first
 * group depends on the shared `settings` object, so the hooks set known hosts before each test and
 * put the old values back after it.
 */
import { afterEach, beforeEach, describe, expect, it } from 'vitest'
import { settings } from '@/app/settings'
import { facesOf, resizedCopies } from './pictures'

const before = { ...settings }
beforeEach(() => Object.assign(settings, { apiHost: 'https://uploads.test', serviceDomain: 'club.test', imageResizeHost: 'img.club.test' }))
afterEach(() => Object.assign(settings, before))

describe('resized copies', () => {
  it('have three pixel ratios', () => {
    const copy = (ratio: number) => `https://img.club.test/0/resize:auto:150:120:1:sm/dpr:${ratio}/plain/https://api.club.test/a b.png@webp`
    expect(resizedCopies('https://api.club.test/a b.png', [150, 120])).toBe(`${copy(1)}, ${copy(2)} 2x, ${copy(3)} 3x`)
  })

  // "uploads.test" doesn't contain "club.test", so the last row is accepted by the `apiHost`
  // prefix alone.
  it.each([
    ['https://social.test/me.jpg', false],
    ['/house.svg', false],
    ['', false],
    [null, false],
    ['https://social.test/me.jpg?from=club.test', true],
    ['https://uploads.test/me.jpg', true],
  ])('are offered for %s: %s', (src, offered) => expect(resizedCopies(src, [42, 42]) !== '').toBe(offered))
})

describe('the pictures of users and teams', () => {
  // Read while tests are collected, before `beforeEach` changes `apiHost`, so it equals the
  // constant computed when pictures.ts loads. Built inside a test, it would have the wrong host.
  const defaultAvatar = `${settings.apiHost}/images/user.svg`
  const players = [{ image: 'ana.png' }, { image: null }, { image: 'third.png' }]

  it.each([
    ['their own picture', { image: 'pair.png', players }, ['pair.png']],
    ['the first two players of a pair without one', { image: defaultAvatar, players }, ['ana.png', defaultAvatar]],
    ['the default avatar of a person without one', { image: null }, [defaultAvatar]],
    ['the default avatar of a pair without players', { image: defaultAvatar, players: [] }, [defaultAvatar]],
  ])('%s', (_, team, faces) => expect(facesOf(team)).toEqual(faces))
})
