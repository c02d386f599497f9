import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { http } from '@/app/http'
import { locale } from '@/app/i18n'
import type * as phone from '@/app/phone'
import { listenOnPhone, openMessage, renewOnPhone, subscribe } from './push'
import { settings } from '@/app/settings'
import { toasts } from './toast'
import type { SignedInUser } from '@/models/User'
import { inReadersLanguage, linkedPage } from '@/plugins/deepLinks'
import { router } from '@/router'
import { useAuthStore } from '@/store/auth'
import { useNotificationsStore } from '@/store/notifications'

type Events = Parameters<typeof phone.listenToPush>[0]

/** A phone: what the application asked of it, and the events it sends back. */
const played = vi.hoisted(() => ({ events: {} as Events, allowed: true, registrations: 0, outside: [] as string[] }))

vi.mock('@/app/phone', () => ({
  isPhone: () => true,
  platform: () => 'android',
  listenToPush: async (events: Events) => void (played.events = events),
  pushAllowed: async () => played.allowed,
  pushUndecided: async () => !played.allowed,
  askForPush: async () => played.allowed,
  registerForPush: async () => void played.registrations++,
  openOutside: (url: string) => void played.outside.push(url),
}))

const shown = () => toasts.splice(0).map(({ kind, text }) => `${kind}: ${text}`)

beforeEach(async () => {
  setActivePinia(createPinia())
  useAuthStore().$patch({ user: { id: 7 } as SignedInUser, loggedIn: true })
  Object.assign(played, { allowed: true, registrations: 0, outside: [] })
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
    return () => {
      settings.serviceDomain = before
      locale.value = 'hr'
    }
  })

  it.each([
    ['/messages/5?x=1#end', '/messages/5?x=1#end'],
    ['https://sutla.club.test/player/5?tab=2#x', '/player/5?tab=2#x'],
    ['/news?from=https://elsewhere.test', '/news?from=https://elsewhere.test'],
  ])('%s opens here', (url, page) => {
    played.events.tapped({ data: { url } })
    expect(opened).toEqual([page])
    expect(played.outside).toEqual([])
  })

  it.each(['https://elsewhere.test/?x=.club.test', 'https://evilclub.test/', 'https://club.test/about', 'https://sutla.club.test.evil.test/'])(
    '%s opens outside', url => {
      openMessage(url)
      expect(opened).toEqual([])
      expect(played.outside).toEqual([url])
    })

  it('keeps the language that is on', () => {
    locale.value = 'de'
    openMessage('/messages/5')
    openMessage('/en/messages/5')
    expect(opened).toEqual(['/de/messages/5', '/en/messages/5'])
  })
})

describe('a phone’s registration', () => {
  it('is sent for the signed-in user, and its outcome shown', async () => {
    const post = vi.spyOn(http, 'post').mockResolvedValue({})
    await subscribe()
    expect(played.registrations).toBe(1)
    played.events.registered('token')
    await vi.waitFor(() => expect(shown()).toEqual(['success: Uspješno ste aktivirali primanje obavijesti']))
    expect(post.mock.calls).toEqual([['v2/notification/subscribe', { token: 'token', source: 'android' }]])
    expect(useNotificationsStore().granted).toBe(true)

    post.mockRejectedValue(new Error('offline'))
    played.events.registered('token')
    await vi.waitFor(() => expect(shown()).toEqual(['danger: Došlo je do greške prilikom aktivacije primanja obavijesti']))
  })

  it('is ignored while nobody is signed in', () => {
    const post = vi.spyOn(http, 'post')
    useAuthStore().signOut()
    played.events.registered('token')
    expect(post).not.toHaveBeenCalled()
    expect(useNotificationsStore().granted).toBe(false)
  })

  it('is renewed quietly, once a day, where the user allowed it', async () => {
    vi.useFakeTimers()
    vi.spyOn(http, 'post').mockResolvedValue({})
    for (const hours of [0, 1, 22, 2]) {
      vi.advanceTimersByTime(hours * 3_600_000)
      const before = played.registrations
      await renewOnPhone()
      if (played.registrations > before) played.events.registered('token')
    }
    vi.useRealTimers()
    expect(played.registrations).toBe(2)
    played.allowed = false
    await renewOnPhone()
    expect(played.registrations).toBe(2)
    expect(shown()).toEqual([])
  })
})

it('a message that arrives while the application is open shows as a notice', () => {
  played.events.received({ body: 'Kiša' })
  played.events.received({})
  expect(shown()).toEqual(['info: Kiša'])
})

it.each([
  ['https://sutla.localhost/player/5?tab=2#x', '/player/5?tab=2#x'],
  ['https://sutla.localhost/login/reset/abc?email=ana@mail.localhost', '/login/reset/abc?email=ana@mail.localhost'],
  ['https://sutla.localhost', ''],
  ['https://elsewhere.test/x', undefined],
])('the link %s leads to %s', (url, page) => expect(linkedPage(url)).toBe(page))

it('a link keeps the reader’s language, but for a page that opens before a sign-in', () => {
  locale.value = 'en'
  const addresses = ['/news?page=2', '/de/news', '/en', '/login/reset/abc'].map(inReadersLanguage)
  locale.value = 'hr'
  expect(addresses).toEqual(['/en/news?page=2', '/en/news', '/en', '/login/reset/abc'])
})
