import { defineStore } from 'pinia'
import { http } from '@/app/http'
import { settings } from '@/app/settings'
import { storage } from '@/app/storage'
import type { SignedInUser } from '@/models/User'
import { isRecent } from '@/rules/time'
import { useClubStore } from './club'

const cookieDays = 365

/** The stored sign-in: in cookies, which all clubs' hosts share, and in local storage if the browser refuses cookies. */
const entries = {
  read(name: string): string | null {
    const cookie = document.cookie.split('; ').find(part => part.startsWith(`auth.${name}=`))
    return cookie ? decodeURIComponent(cookie.slice(cookie.indexOf('=') + 1)) : storage.read(`auth.${name}`)
  },
  write(name: string, value: string | false) {
    const attributes = ['path=/', `max-age=${cookieDays * 86400}`, 'SameSite=Lax']
    const { serviceDomain } = settings
    if (serviceDomain.includes('.') && location.hostname.endsWith(serviceDomain)) attributes.push(`domain=.${serviceDomain}`)
    if (location.protocol === 'https:') attributes.push('Secure')
    document.cookie = [`auth.${name}=${encodeURIComponent(value)}`, ...attributes].join('; ')
    storage.write(`auth.${name}`, String(value))
  },
}

/** All sign-in forms use "password_grant". "local" is the initial value in a new browser. */
const strategies = {
  local: { login: '/api/auth/login', token: 'token', user: '/api/auth/user', logout: '/api/auth/logout' },
  password_grant: { login: '/oauth/token', token: 'access_token', user: 'v2/me', logout: '' },
}
type Strategy = keyof typeof strategies

/** Milliseconds during which a loaded user counts as fresh. */
const freshness = 5000
let lastLoaded = 0
/** Numbers the requests for the user. A late response must not replace a newer one, which may have another balance. */
let lastRequest = 0
let shownRequest = 0
let pendingRefresh: Promise<boolean> | undefined

const isToken = (token: string | null) => token !== null && token !== 'false'

/** The strategy with which this browser's windows are signed in. */
const sharedStrategy = (): Strategy => (entries.read('strategy') === 'local' && isToken(entries.read('_token.local')) ? 'local' : 'password_grant')
const tokenEntry = () => `_token.${sharedStrategy()}`

/** The token that this browser's windows share. undefined: none is stored; false: signed out. */
function sharedToken() {
  const token = entries.read(tokenEntry())
  return token === 'false' ? false : token ?? undefined
}

async function requestToken(strategy: Strategy, username: string, password: string) {
  const { login, token } = strategies[strategy]
  const client = strategy === 'password_grant' && {
    grant_type: 'password',
    client_id: settings.oauthClientId,
    client_secret: settings.oauthClientSecret,
    scope: '*',
  }
  const { data } = await http.post(login, { ...client, username, password }, { headers: { Authorization: null } })
  return `Bearer ${data[token]}`
}

export const useAuthStore = defineStore('auth', {
  state: () => ({
    /** null before any sign-in in this browser, false after a sign-out. */
    user: null as SignedInUser | null | false,
    loggedIn: false,
    strategy: 'local' as Strategy,
    busy: false,
  }),

  actions: {
    /** This window's token, "Bearer …"; undefined if signed out. In memory, since a browser may refuse to store it. */
    token() {
      return http.defaults.headers.common.Authorization as string | undefined
    },

    setHeader(token: string | false) {
      if (token) http.defaults.headers.common.Authorization = token
      else delete http.defaults.headers.common.Authorization
    },

    selectStrategy(strategy: Strategy) {
      this.strategy = strategy
      entries.write('strategy', strategy)
    },

    useToken(token: string, strategy: Strategy = 'password_grant') {
      this.selectStrategy(strategy)
      entries.write(`_token.${strategy}`, token)
      this.setHeader(token)
    },

    /** Restores the sign-in of the last visit. Loads the user only if there is a token without a stored user. */
    async restore() {
      this.busy = false
      const token = sharedToken()
      if (!token) {
        this.selectStrategy(entries.read('strategy') === 'password_grant' ? 'password_grant' : 'local')
        // The user has signed out in another tab or on another club's host.
        if (this.user) this.signOut()
        return
      }
      // Another user has signed in on another club's host.
      const previousToken = storage.read(`auth.${tokenEntry()}`)
      if (previousToken && previousToken !== token) this.$patch({ user: null, loggedIn: false })
      // Stores the token again, so that it lasts a year from this visit.
      this.useToken(token, sharedStrategy())
      if (!this.user) await this.refreshUser()
    },

    /** Whether another window has signed out or signed in another user, and this window hasn't followed yet. */
    isOutdated() {
      const shared = sharedToken()
      return shared !== undefined && shared !== (this.token() ?? false)
    },

    /** Applies the other window's sign-in or sign-out to this one. */
    async followOtherWindow() {
      const shared = sharedToken() || false
      this.strategy = sharedStrategy()
      this.setHeader(shared)
      const isKnown = shared && await this.refreshUser().then(() => true, () => false)
      if (!isKnown) this.$patch({ user: false, loggedIn: false })
    },

    async signIn(username: string, password: string, strategy: Strategy = 'password_grant') {
      this.selectStrategy(strategy)
      this.signOut()
      this.busy = true
      try {
        this.useToken(await requestToken(strategy, username, password), strategy)
        await this.refreshUser()
      } finally {
        this.busy = false
      }
    },

    /** Gets a new token for the signed-in user after the back end has refused the old one. */
    async renew(password: string) {
      if (!this.user) return
      this.useToken(await requestToken(this.strategy, this.user.email ?? '', password), this.strategy)
      this.refreshUser().catch(() => undefined)
    },

    async refreshUser() {
      const token = this.token()
      if (!token) return
      const { lang } = this.user || {}
      const club = useClubStore()
      const clubBefore = club.id
      const request = ++lastRequest
      const { data } = await http.get<{ user: SignedInUser }>(strategies[this.strategy].user)
      // Drops the response if the user has signed out, or another one has signed in.
      if (this.token() !== token) return
      // Drops the response after a change of club: it has the membership and rights of the previous one.
      if (clubBefore && club.id !== clubBefore) return
      if (request < shownRequest) return
      shownRequest = request
      lastLoaded = Date.now()
      // The user may have chosen another language during the request.
      const { lang: chosen } = this.user || {}
      this.setUser({ ...data.user, lang: chosen && chosen !== lang ? chosen : data.user.lang })
    },

    /**
     * Refreshes the user when a screen opens, at most every few seconds: membership, rights and balance may have
     * changed. Returns false if that fails.
     */
    async keepFresh() {
      if (isRecent(lastLoaded, freshness)) return true
      pendingRefresh ??= this.refreshUser().then(() => true, () => false).finally(() => (pendingRefresh = undefined))
      return pendingRefresh
    },

    setUser(user: SignedInUser) {
      this.user = { ...user, is_admin: user.admin.includes(useClubStore().id) }
      this.loggedIn = true
    },

    signOut() {
      const { logout } = strategies[this.strategy]
      if (logout && this.token()) http.post(logout).catch(() => undefined)
      for (const name of ['_token', '_refresh_token']) entries.write(`${name}.${this.strategy}`, false)
      this.setHeader(false)
      this.user = false
      this.loggedIn = false
    },
  },
})
