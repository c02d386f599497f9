/*
 * Runs the sign-in store against a simulated back end, with the browser's real cookies and local
 * storage as the state that windows and visits share. The first group calls the store directly and
 * covers sign-in, sign-out and responses that arrive late. The second group goes through the
 * plugin that runs at the start of a visit. Each test begins with empty storage, no header and a
 * new Pinia, so a test that needs a token must store one or call `useToken` first.
 */
import { createPinia, setActivePinia } from 'pinia'
import { nextTick } from 'vue'
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { http } from '@/app/http'
import type { SignedInUser } from '@/models/User'
import { signIn } from '@/plugins/signIn'
import { useAuthStore } from './auth'
import { useClubStore } from './club'

/**
 * Administrator of clubs 3 and 5 but not of 4; the tests switch between these to see `is_admin`
 * change.
 */
const person = { id: 7, admin: [3, 5], primary_club_id: 5, lang: 'hr' } as SignedInUser
const header = () => http.defaults.headers.common.Authorization
/**
 * The same name is used for the cookie and for the key in local storage.
 */
const entry = 'auth._token.password_grant'

/**
 * Responses by URL. They are looked up when the request is made, so a test can replace one midway.
 * A URL without an entry makes the request fail.
 */
let responses: Record<string, () => unknown>
let requested: string[]

beforeEach(() => {
  localStorage.clear()
  // A max-age of 0 deletes a cookie. This is needed because cookies are read before local storage
  // and would otherwise carry a sign-in into the next test.
  for (const name of [entry, 'auth._token.local', 'auth.strategy']) document.cookie = `${name}=; path=/; max-age=0`
  // The header belongs to the shared `http` object, which a new Pinia doesn't reset.
  delete http.defaults.headers.common.Authorization
  delete (window as { Capacitor?: unknown }).Capacitor
  setActivePinia(createPinia())
  requested = []
  responses = { '/oauth/token': () => ({ access_token: 'abc' }), 'v2/me': () => ({ user: person }), 'v2/club/this': () => ({}) }
  http.defaults.adapter = async config => {
    requested.push(config.url!)
    // Awaiting the response lets a test return a promise that it resolves later, or throw to
    // simulate a failed request.
    return { data: await responses[config.url!]!(), status: 200, statusText: '', headers: {}, config }
  }
})

describe('signing in', () => {
  it('sends the token with all requests, shares it with other tabs, and sets the user’s rights in this club', async () => {
    useClubStore().setId(3)
    const auth = useAuthStore()
    await auth.signIn('a@example.com', 'x')
    expect(auth).toMatchObject({ loggedIn: true, busy: false, user: { id: 7, is_admin: true } })
    expect(header()).toBe('Bearer abc')
    expect(document.cookie).toContain(`${entry}=Bearer%20abc`)
    expect(localStorage.getItem(entry)).toBe('Bearer abc')
    expect(localStorage.getItem('auth.strategy')).toBe('password_grant')
    expect(document.cookie).toContain('auth.strategy=password_grant')
  })

  it('leaves no user signed in if it fails', async () => {
    const auth = useAuthStore()
    await auth.signIn('a@example.com', 'x')
    // The second sign-in signs out the first user before it asks for a token, so a refusal leaves
    // nobody signed in.
    responses['/oauth/token'] = () => { throw new Error('refused') }
    await expect(auth.signIn('b@example.com', 'y')).rejects.toThrow('refused')
    expect(auth).toMatchObject({ user: false, loggedIn: false, busy: false })
    // A sign-out stores "false" instead of removing the entry, so that other windows can tell it
    // from a browser in which nobody has signed in.
    expect(localStorage.getItem(entry)).toBe('false')
    expect(header()).toBeUndefined()
  })

  it('keeps a language that the user chooses while their record loads', async () => {
    const auth = useAuthStore()
    await auth.signIn('a@example.com', 'x')
    // Not awaited: `refreshUser` notes the language before its request, and the next line changes
    // it while the request is under way.
    const refreshed = auth.refreshUser()
    Object.assign(auth.user!, { lang: 'de' })
    await refreshed
    expect(auth.user).toMatchObject({ lang: 'de' })
    // This time the language is already "de" when the request starts and doesn't change during it,
    // so the back end's "hr" wins.
    await auth.refreshUser()
    expect(auth.user).toMatchObject({ lang: 'hr' })
  })

  it('is followed by another window, which can then sign out the whole browser', async () => {
    document.cookie = `${entry}=false; path=/`
    const auth = useAuthStore()
    await auth.restore()
    document.cookie = `${entry}=Bearer%20abc; path=/`
    // Also takes over the strategy. `restore` had chosen "local" here, and a sign-out under that
    // name would leave the shared "password_grant" token in place.
    await auth.followOtherWindow()
    expect(auth.loggedIn).toBe(true)
    auth.signOut()
    expect(document.cookie).toContain(`${entry}=false`)
  })

  it('works with the "local" strategy, also after a restart', async () => {
    Object.assign(responses, { '/api/auth/login': () => ({ token: 'abc' }), '/api/auth/user': () => ({ user: person }), '/api/auth/logout': () => ({}) })
    const auth = useAuthStore()
    await auth.signIn('a@example.com', 'x', 'local')
    // A new Pinia stands for the restart: the user is gone, but the stored strategy and token
    // remain, so `restore` loads the user again.
    setActivePinia(createPinia())
    await useAuthStore().restore()
    expect(useAuthStore().loggedIn).toBe(true)
    useAuthStore().signOut()
    // The sign-out doesn't wait for its request, hence `waitFor`. The sign-out within `signIn`
    // sends none, because there is no token yet.
    await vi.waitFor(() => expect(requested).toEqual(['/api/auth/login', '/api/auth/user', '/api/auth/user', '/api/auth/logout']))
  })

  // A response for club 3 has the wrong rights for club 5 and is dropped. With 0 no club was set
  // when the request began, so there is nothing to contradict.
  it.each([[3, 5, false], [0, 5, true]])('the club changes from %i to %i while the user loads: the response is used: %s', async (before, after, isUsed) => {
    const [auth, club] = [useAuthStore(), useClubStore()]
    auth.useToken('Bearer abc')
    club.setId(before)
    const refreshed = auth.refreshUser()
    club.setId(after)
    await refreshed
    expect(Boolean(auth.user)).toBe(isUsed)
  })

  it('keeps the newest user if an older response comes last', async () => {
    const auth = useAuthStore()
    auth.useToken('Bearer abc')
    let respond: (body: object) => void = () => {}
    responses['v2/me'] = () => new Promise(resolve => (respond = resolve))
    const older = auth.refreshUser()
    // The first request must have reached the adapter before its response is replaced, or both
    // requests would get the new one.
    await vi.waitFor(() => expect(requested).toHaveLength(1))
    responses['v2/me'] = () => ({ user: { ...person, display_name: 'New name' } })
    await auth.refreshUser()
    // The older request has a lower number than the one already shown, so its user is dropped.
    respond({ user: { ...person, display_name: 'Old name' } })
    await older
    expect(auth.user).toMatchObject({ display_name: 'New name' })
  })

  it('drops the response if the user signs out while it loads', async () => {
    const auth = useAuthStore()
    auth.useToken('Bearer abc')
    const refreshed = auth.refreshUser()
    // Removes the token, so it no longer equals the one with which the request began.
    auth.signOut()
    await refreshed
    expect(auth.user).toBe(false)
  })
})

describe('a new visit', () => {
  const start = () => signIn({} as never)

  it('keeps the stored user without a request', async () => {
    localStorage.setItem(entry, 'Bearer abc')
    useAuthStore().$patch({ user: person, loggedIn: true })
    await start()
    expect(requested).toEqual([])
    expect(header()).toBe('Bearer abc')
  })

  it('loads a user who has signed in on another club’s host', async () => {
    // Only the cookie is set, as on a host that the user hasn't visited: there is a token but no
    // user, which is the case that needs a request.
    document.cookie = `${entry}=Bearer%20abc; path=/`
    await start()
    expect(requested).toEqual(['v2/me'])
    expect(useAuthStore().loggedIn).toBe(true)
  })

  it('loads no user after a sign-out, and starts even if the back end can’t be reached', async () => {
    localStorage.setItem(entry, 'false')
    await start()
    expect(requested).toEqual([])
    expect(header()).toBeUndefined()
    localStorage.setItem(entry, 'Bearer abc')
    // The token is valid in form, so the user is requested; the failure must not keep the
    // application from starting.
    responses['v2/me'] = () => { throw new Error('unreachable') }
    await start()
    expect(useAuthStore().loggedIn).toBe(false)
  })

  it('loads the new user if another one has signed in on another club’s host', async () => {
    // Local storage belongs to one host and still has the former token, while the shared cookie
    // has the new one. The difference reveals that the stored user is out of date.
    localStorage.setItem(entry, 'Bearer former')
    document.cookie = `${entry}=Bearer%20abc; path=/`
    useAuthStore().$patch({ user: { ...person, id: 8 }, loggedIn: true })
    await start()
    expect([useAuthStore().user, header()]).toMatchObject([{ id: 7 }, 'Bearer abc'])
  })

  it('signs out a user who has signed out on another club’s host', async () => {
    document.cookie = `${entry}=false; path=/`
    useAuthStore().$patch({ user: person, loggedIn: true })
    await start()
    expect(useAuthStore()).toMatchObject({ user: false, loggedIn: false })
  })

  it('updates the administrator’s rights when the club changes, and on a phone opens the user’s first club', async () => {
    const [auth, club] = [useAuthStore(), useClubStore()]
    await start()
    auth.setUser(person)
    club.setId(3)
    // The rights follow the club a tick later, not at once.
    await nextTick()
    expect(auth.user).toMatchObject({ is_admin: true })
    club.setId(4)
    await nextTick()
    expect(auth.user).toMatchObject({ is_admin: false })

    setActivePinia(createPinia())
    vi.stubGlobal('Capacitor', { getPlatform: () => 'android' })
    await start()
    useAuthStore().setUser(person)
    await nextTick()
    expect(useClubStore().id).toBe(5)
    useClubStore().setId(4)
    // Setting the user again, as each refresh does, must not move them away from the club they
    // have opened since.
    useAuthStore().setUser({ ...person })
    await nextTick()
    expect(useClubStore().id).toBe(4)
    vi.unstubAllGlobals()
  })
})
