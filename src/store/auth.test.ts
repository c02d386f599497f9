import { createPinia, setActivePinia } from 'pinia'
import { nextTick } from 'vue'
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { http } from '@/app/http'
import type { SignedInUser } from '@/models/User'
import { signIn } from '@/plugins/signIn'
import { useAuthStore } from './auth'
import { useClubStore } from './club'

const person = { id: 7, admin: [3, 5], primary_club_id: 5, lang: 'hr' } as SignedInUser
const header = () => http.defaults.headers.common.Authorization
const entry = 'auth._token.password_grant'

let answers: Record<string, () => unknown>
let asked: string[]

beforeEach(() => {
  localStorage.clear()
  for (const name of [entry, 'auth._token.local', 'auth.strategy']) document.cookie = `${name}=; path=/; max-age=0`
  delete http.defaults.headers.common.Authorization
  delete (window as { Capacitor?: unknown }).Capacitor
  setActivePinia(createPinia())
  asked = []
  answers = { '/oauth/token': () => ({ access_token: 'abc' }), 'v2/me': () => ({ user: person }), 'v2/club/this': () => ({}) }
  http.defaults.adapter = async config => {
    asked.push(config.url!)
    return { data: answers[config.url!]!(), status: 200, statusText: '', headers: {}, config }
  }
})

describe('signing in', () => {
  it('keeps the token for all requests and other tabs, and the user with his rights in this club', async () => {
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

  it('leaves nobody signed in when it fails', async () => {
    const auth = useAuthStore()
    await auth.signIn('a@example.com', 'x')
    answers['/oauth/token'] = () => { throw new Error('refused') }
    await expect(auth.signIn('b@example.com', 'y')).rejects.toThrow('refused')
    expect(auth).toMatchObject({ user: false, loggedIn: false, busy: false })
    expect(localStorage.getItem(entry)).toBe('false')
    expect(header()).toBeUndefined()
  })

  it('keeps a language that was chosen while the user was asked for', async () => {
    const auth = useAuthStore()
    await auth.signIn('a@example.com', 'x')
    const refreshed = auth.refreshUser()
    Object.assign(auth.user!, { lang: 'de' })
    await refreshed
    expect(auth.user).toMatchObject({ lang: 'de' })
    await auth.refreshUser()
    expect(auth.user).toMatchObject({ lang: 'hr' })
  })

  it('signs out of the browser also in a window that only followed another', async () => {
    document.cookie = `${entry}=false; path=/`
    const auth = useAuthStore()
    await auth.restore()
    document.cookie = `${entry}=Bearer%20abc; path=/`
    await auth.follow()
    expect(auth.loggedIn).toBe(true)
    auth.signOut()
    expect(document.cookie).toContain(`${entry}=false`)
  })

  it('knows the addresses of the other strategy, and finds it again', async () => {
    Object.assign(answers, { '/api/auth/login': () => ({ token: 'abc' }), '/api/auth/user': () => ({ user: person }), '/api/auth/logout': () => ({}) })
    const auth = useAuthStore()
    await auth.signIn('a@example.com', 'x', 'local')
    setActivePinia(createPinia())
    await useAuthStore().restore()
    expect(useAuthStore().loggedIn).toBe(true)
    useAuthStore().signOut()
    await vi.waitFor(() => expect(asked).toEqual(['/api/auth/login', '/api/auth/user', '/api/auth/user', '/api/auth/logout']))
  })

  it.each([[3, 5, false], [0, 5, true]])('requests the user in club %i and changes to club %i: the response is taken: %s', async (before, after, isTaken) => {
    const [auth, club] = [useAuthStore(), useClubStore()]
    auth.useToken('Bearer abc')
    club.setId(before)
    const refreshed = auth.refreshUser()
    club.setId(after)
    await refreshed
    expect(Boolean(auth.user)).toBe(isTaken)
  })

  it('drops the record of somebody who signed out meanwhile', async () => {
    const auth = useAuthStore()
    auth.useToken('Bearer abc')
    const refreshed = auth.refreshUser()
    auth.signOut()
    await refreshed
    expect(auth.user).toBe(false)
  })
})

describe('a new visit', () => {
  const start = () => signIn({} as never)

  it('keeps a remembered user without a question', async () => {
    localStorage.setItem(entry, 'Bearer abc')
    useAuthStore().$patch({ user: person, loggedIn: true })
    await start()
    expect(asked).toEqual([])
    expect(header()).toBe('Bearer abc')
  })

  it('fetches the user of a token that another club’s address left', async () => {
    document.cookie = `${entry}=Bearer%20abc; path=/`
    await start()
    expect(asked).toEqual(['v2/me'])
    expect(useAuthStore().loggedIn).toBe(true)
  })

  it('asks for nobody after a sign-out, and starts without a back end', async () => {
    localStorage.setItem(entry, 'false')
    await start()
    expect(asked).toEqual([])
    expect(header()).toBeUndefined()
    localStorage.setItem(entry, 'Bearer abc')
    answers['v2/me'] = () => { throw new Error('unreachable') }
    await start()
    expect(useAuthStore().loggedIn).toBe(false)
  })

  it('fetches anew when somebody else has signed in at another club’s address', async () => {
    localStorage.setItem(entry, 'Bearer former')
    document.cookie = `${entry}=Bearer%20abc; path=/`
    useAuthStore().$patch({ user: { ...person, id: 8 }, loggedIn: true })
    await start()
    expect([useAuthStore().user, header()]).toMatchObject([{ id: 7 }, 'Bearer abc'])
  })

  it('forgets a user who signed out elsewhere', async () => {
    document.cookie = `${entry}=false; path=/`
    useAuthStore().$patch({ user: person, loggedIn: true })
    await start()
    expect(useAuthStore()).toMatchObject({ user: false, loggedIn: false })
  })

  it('follows the club: its administrators, and on a phone the user’s first club', async () => {
    const [auth, club] = [useAuthStore(), useClubStore()]
    await start()
    auth.setUser(person)
    club.setId(3)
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
    useAuthStore().setUser({ ...person })
    await nextTick()
    expect(useClubStore().id).toBe(4)
    vi.unstubAllGlobals()
  })
})
