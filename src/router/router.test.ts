/*
 * Checks how addresses map to pages, parameters and languages, and how a change of language
 * reaches the account. The address tests resolve against a router built from a fixed list of files
 * with a history in memory, so they don't depend on the real pages. The last test spies on the
 * app's own router, because setLocale uses that one.
 */
import { createPinia, setActivePinia } from 'pinia'
import { createMemoryHistory, createRouter } from 'vue-router'
import { beforeEach, expect, it, vi } from 'vitest'
import { router as ownRouter } from '.'
import { localePath, setLocale } from './locale'
import { pageAt } from './pages'
import { hasValidParams } from './params'
import { localizedRoutes } from './table'
import { http } from '@/app/http'
import { locale } from '@/app/i18n'
import type { SignedInUser } from '@/models/User'
import { useAuthStore } from '@/store/auth'

beforeEach(() => setActivePinia(createPinia()))

/**
 * Several of these files compete for the same address, such as cup/new and cup/[id]/index. Keep
 * such pairs: they prove that a fixed segment wins over a parameter.
 */
const files = `index login/index login/reset/[[token]] cup/index cup/new cup/[id]/index cup/[id]/edit
  liga/[id]/index liga/[id]/[player] liga/[id]/edit liga/elo/[id]/index liga/elo/[id]/edit live/[id] live/[[id]]/result
  courts/index courts/[id]/[[date]] courts/reservation/index courts/reservation/[id]/[[date]] player/bulk player/[id]/index admin/index`
const router = createRouter({
  history: createMemoryHistory(),
  routes: localizedRoutes(files.split(/\s+/).map(file => pageAt(`../pages/${file}.vue`, () => Promise.resolve({ default: {} })))),
})

// "/hr" is unknown because Croatian has no prefix. "/liga/elo/edit" fits both liga/elo/[id] and
// liga/[id]/edit, and the earlier fixed segment decides.
it.each([
  ['/', 'index', {}],
  ['/en', 'index', { locale: 'en' }],
  ['/en/', 'index', { locale: 'en' }],
  ['/hr', 'unknown', {}],
  ['/hr/admin', 'unknown', {}],
  ['/admin/', 'admin', {}],
  ['/cup/new', 'cup-new', {}],
  ['/de/cup/12?tab=2', 'cup-id', { locale: 'de', id: '12' }],
  ['/player/bulk', 'player-bulk', {}],
  ['/liga/elo/edit', 'liga-elo-id', { id: 'edit' }],
  ['/liga/elo/12/edit', 'liga-elo-id-edit', { id: '12' }],
  ['/liga/12/7', 'liga-id-player', { id: '12', player: '7' }],
  ['/liga/12/edit', 'liga-id-edit', { id: '12' }],
  ['/live/result', 'live-id', { id: 'result' }],
  ['/courts/12', 'courts-id-date', { id: '12' }],
  ['/courts/12/2024-05-01', 'courts-id-date', { id: '12', date: '2024-05-01' }],
  ['/courts/reservation/12', 'courts-reservation-id-date', { id: '12' }],
  ['/login/reset', 'login-reset-token', {}],
  ['/member', 'unknown', {}],
])('%s opens %s', (address, name, params) => {
  const route = router.resolve(address)
  expect(route.name).toBe(name)
  // Optional parameters that the address leaves out have no value and are dropped, so the table
  // lists only filled ones. For unknown addresses, only the name is compared.
  if (name !== 'unknown') expect(Object.fromEntries(Object.entries(route.params).filter(([, value]) => value))).toEqual(params)
})

// 2024 is a leap year and 2023 isn't, so 29 February passes only in 2024. The token "abc" passes
// because only ids, players and dates have a check.
it.each([
  ['/cup/12', true],
  ['/courts/12/2024-02-29', true],
  ['/login/reset/abc', true],
  ['/en', true],
  ['/cup/abc', false],
  ['/courts/12/2023-02-29', false],
  ['/courts/12/2024-02-99', false],
])('the parameters of %s are valid: %s', (address, expected) => expect(hasValidParams(router.resolve(address))).toBe(expected))

it.each([
  ['/player/5', '/de/player/5', '/player/5'],
  ['/', '/de', '/'],
  ['/admin/', '/de/admin', '/admin'],
  ['/courts/reservation?game=7#x', '/de/courts/reservation?game=7#x', '/courts/reservation?game=7#x'],
])('%s has an address in each language', (path, german, croatian) => {
  locale.value = 'de'
  expect(localePath(path)).toBe(german)
  expect(localePath(path, 'hr')).toBe(croatian)
  // Also resets the shared locale for the next test: with 'de' still set, its first
  // setLocale('de') would return early.
  locale.value = 'hr'
  expect(localePath(path)).toBe(croatian)
})

it('every change of language is stored in the account, also the change back', async () => {
  useAuthStore().$patch({ user: { id: 1, lang: 'hr' } as SignedInUser, loggedIn: true })
  vi.spyOn(ownRouter, 'replace').mockResolvedValue(undefined)
  const post = vi.spyOn(http, 'post').mockResolvedValue({})
  // The second 'de' is already the current language and sends nothing. The first change also set
  // user.lang to 'de', so 'hr' differs from it again and is sent: three calls, two requests.
  for (const code of ['de', 'de', 'hr']) await setLocale(code)
  expect(post.mock.calls.map(([, body]) => body)).toEqual([{ locale: 'de' }, { locale: 'hr' }])
})
