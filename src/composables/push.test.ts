/*
 * Tests push messages from the phone's events to what the user sees, and how links open in the
 * application. The phone module is mocked: `listenOnPhone` hands its handlers to the mock before
 * each test, and the tests call them as the phone would. Results are read from the toasts, the
 * mock's counters, and spies on the router and the HTTP client. The last tests check the deep-link
 * helpers directly.
 */
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { http } from '@/app/http'
import { locale } from '@/app/i18n'
import type * as phone from '@/app/phone'
import { endFormerRegistration, listenOnPhone, openNotificationLink, renewOnPhone, subscribe } from './push'
import { settings } from '@/app/settings'
import { toasts } from './toast'
import type { SignedInUser } from '@/models/User'
import { inCurrentLanguage, linkedPage } from '@/plugins/deepLinks'
import { router } from '@/router'
import { useAuthStore } from '@/store/auth'
import { useNotificationsStore } from '@/store/notifications'

type Events = Parameters<typeof phone.listenToPush>[0]

/** A mocked phone: its event listeners, its settings, and what the application called. */
const mocked = vi.hoisted(() => ({
  isPhone: true, events: {} as Events, allowed: true, registrations: 0, ended: 0, outside: [] as string[],
}))

vi.mock('@/app/phone', () => ({
  isPhone: () => mocked.isPhone,
  platform: () => 'android',
  // Keeps the handlers, so that a test can fire an event with `mocked.events`.
  listenToPush: async (events: Events) => void (mocked.events = events),
  pushAllowed: async () => mocked.allowed,
  pushUndecided: async () => !mocked.allowed,
  askForPush: async () => mocked.allowed,
  registerForPush: async () => void mocked.registrations++,
  unregisterFromPush: async () => void mocked.ended++,
  openOutside: (url: string) => void mocked.outside.push(url),
}))

/**
 * Empties the list of toasts while reading it, so each call returns just those added since the
 * previous one.
 */
const shown = () => toasts.splice(0).map(({ kind, text }) => `${kind}: ${text}`)

beforeEach(async () => {
  setActivePinia(createPinia())
  useAuthStore().$patch({ user: { id: 7 } as SignedInUser, loggedIn: true })
  Object.assign(mocked, { isPhone: true, allowed: true, registrations: 0, ended: 0, outside: [] })
  // Discards toasts left by the previous test.
  shown()
  await listenOnPhone()
})

describe('a tapped notification', () => {
  let opened: unknown[]

  beforeEach(() => {
    opened = []
    vi.spyOn(router, 'push').mockImplementation(async to => void opened.push(to))
    const before = settings.serviceDomain
    settings.serviceDomain = 'club.test'
    // Vitest runs a function returned from `beforeEach` after the test, so the domain and the
    // language are restored even if an expectation fails.
    return () => {
      settings.serviceDomain = before
      locale.value = 'hr'
    }
  })

  it.each([
    ['/messages/5?x=1#end', '/messages/5?x=1#end'],
    ['https://sutla.club.test/player/5?tab=2#x', '/player/5?tab=2#x'],
    ['/news?from=https://elsewhere.test', '/news?from=https://elsewhere.test'],
  ])('%s opens in the application', (url, page) => {
    mocked.events.tapped({ data: { url } })
    expect(opened).toEqual([page])
    expect(mocked.outside).toEqual([])
  })

  // The host must end with a dot and the service domain. These have the domain in the query,
  // without the dot before it, as the whole host, or in the middle of the host.
  it.each(['https://elsewhere.test/?x=.club.test', 'https://evilclub.test/', 'https://club.test/about', 'https://sutla.club.test.evil.test/'])(
    '%s opens in the browser', url => {
      openNotificationLink(url)
      expect(opened).toEqual([])
      expect(mocked.outside).toEqual([url])
    })

  it('opens in the current language', () => {
    locale.value = 'de'
    openNotificationLink('/messages/5')
    // `/messages/5` has no prefix and gets that of the current language, while `/en` is kept.
    openNotificationLink('/en/messages/5')
    expect(opened).toEqual(['/de/messages/5', '/en/messages/5'])
  })
})

describe('a phone’s registration', () => {
  it('is sent for the signed-in user, who sees the result', async () => {
    const post = vi.spyOn(http, 'post').mockResolvedValue({})
    await subscribe()
    expect(mocked.registrations).toBe(1)
    // `subscribe` only asks the phone to register. The token arrives later with this event, and
    // just then is it sent.
    mocked.events.registered('token')
    // The handler doesn't wait for the request, so the toast appears after it has returned.
    await vi.waitFor(() => expect(shown()).toEqual(['success: Uspješno ste aktivirali primanje obavijesti']))
    expect(post.mock.calls).toEqual([['v2/notification/subscribe', { token: 'token', source: 'android' }]])
    expect(useNotificationsStore().granted).toBe(true)

    post.mockRejectedValue(new Error('offline'))
    // Nothing has started a renewal since `subscribe`, so this failure is announced too.
    mocked.events.registered('token')
    await vi.waitFor(() => expect(shown()).toEqual(['danger: Došlo je do greške prilikom aktivacije primanja obavijesti']))
  })

  it('is ignored while no user is signed in', () => {
    const post = vi.spyOn(http, 'post')
    useAuthStore().signOut()
    mocked.events.registered('token')
    expect(post).not.toHaveBeenCalled()
    expect(useNotificationsStore().granted).toBe(false)
  })

  it('is renewed once a day without a message, if the user has allowed notifications', async () => {
    vi.useFakeTimers()
    vi.spyOn(http, 'post').mockResolvedValue({})
    // The hours add up to 0, 1, 23 and 25 since the start. Only the first and the last renewal
    // register the phone, which makes two.
    for (const hours of [0, 1, 22, 2]) {
      vi.advanceTimersByTime(hours * 3_600_000)
      const before = mocked.registrations
      await renewOnPhone()
      // Answers just a new registration, as a phone would. The event also ends the silent renewal.
      if (mocked.registrations > before) mocked.events.registered('token')
    }
    vi.useRealTimers()
    expect(mocked.registrations).toBe(2)
    mocked.allowed = false
    await renewOnPhone()
    expect(mocked.registrations).toBe(2)
    expect(shown()).toEqual([])
  })
})

describe.each([['phone', true], ['browser', false]])('the registration of a %s', (_, isPhone) => {
  beforeEach(() => {
    // Counts in the same field as the phone's `unregisterFromPush`, so one table of cases serves
    // both devices.
    const subscription = { unsubscribe: async () => void mocked.ended++ }
    const worker = { pushManager: { getSubscription: async () => subscription } }
    // Without this permission, `unregister` returns in a browser before it looks for a
    // subscription.
    vi.stubGlobal('Notification', { permission: 'granted' })
    vi.stubGlobal('navigator', { serviceWorker: { getRegistration: async () => worker } })
    // `endFormerRegistration` compares the user with a stored id, so no case may start with the id
    // left by another.
    localStorage.clear()
    mocked.isPhone = isPhone
    return () => void vi.unstubAllGlobals()
  })

  it.each<[string, number, { user: number | false; token: string | false }]>([
    ['ends when the user signs out', 1, { user: false, token: false }],
    ['ends when another user replaces them', 1, { user: 8, token: 'Bearer 8' }],
    ['stays when the same user signs in again', 0, { user: 7, token: 'Bearer new' }],
    ['stays while the user’s account loads', 0, { user: false, token: 'Bearer new' }],
  ])('%s', async (_, ended, { user, token }) => {
    const auth = useAuthStore()
    auth.setHeader('Bearer 7')
    // Stores 7 as the last user and ends nothing. The second call compares with it: 8 differs and
    // unregisters once, 7 matches. With a token but no user it returns early, and the stored id
    // stays.
    await endFormerRegistration()
    auth.setHeader(token)
    auth.$patch({ user: user ? { id: user } as SignedInUser : false })
    await endFormerRegistration()
    // Clears the header, so that the token doesn't reach the next case.
    auth.setHeader(false)
    expect(mocked.ended).toBe(ended)
  })
})

it('a push message that arrives while the application is open is shown as a toast', () => {
  mocked.events.received({ body: 'Kiša' })
  // A message without a body shows nothing, so one toast is expected for two messages.
  mocked.events.received({})
  expect(shown()).toEqual(['info: Kiša'])
})

// A club's address without a path gives an empty string, which differs from the undefined for
// another site.
it.each([
  ['https://sutla.localhost/player/5?tab=2#x', '/player/5?tab=2#x'],
  ['https://sutla.localhost/login/reset/abc?email=ana@mail.localhost', '/login/reset/abc?email=ana@mail.localhost'],
  ['https://sutla.localhost', ''],
  ['https://elsewhere.test/x', undefined],
])('the link %s opens the page %s', (url, page) => expect(linkedPage(url)).toBe(page))

it('a link opens in the user’s language, but sign-in pages open in the link’s language', () => {
  locale.value = 'en'
  // Unlike `openNotificationLink`, this replaces an existing prefix: `/de/news` becomes
  // `/en/news`. The results are collected before the language is reset, so a failed expectation
  // can't leave it on `en`.
  const addresses = ['/news?page=2', '/de/news', '/en', '/login/reset/abc'].map(inCurrentLanguage)
  locale.value = 'hr'
  expect(addresses).toEqual(['/en/news?page=2', '/en/news', '/en', '/login/reset/abc'])
})
