import { defineStore } from 'pinia'
import { http } from '@/app/http'
import { settings } from '@/app/settings'
import { storage } from '@/app/storage'
import type { SignedInUser } from '@/models/User'
import { isRecent } from '@/rules/time'
import { useClubStore } from './club'

const cookieDays = 365

/** An entry lives in a cookie, which all club addresses share, and in local storage, for browsers that refuse the cookie. */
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

/** The sign-in with a password is the only one on offer; "local" stands in a browser that has seen none. */
const strategies = {
  local: { login: '/api/auth/login', token: 'token', user: '/api/auth/user', logout: '/api/auth/logout' },
  password_grant: { login: '/oauth/token', token: 'access_token', user: 'v2/me', logout: '' },
}
type Strategy = keyof typeof strategies

/** For so long the last answer about the signed-in user is fresh enough for the next screen. */
const freshness = 5000
let lastAnswer = 0
let opening: Promise<boolean> | undefined

const isLive = (token: string | null) => token !== null && token !== 'false'

/** How this browser's windows are signed in. */
const sharedStrategy = (): Strategy => (entries.read('strategy') === 'local' && isLive(entries.read('_token.local')) ? 'local' : 'password_grant')
const tokenEntry = () => `_token.${sharedStrategy()}`

/** The token that this browser's windows share: undefined where nothing is kept, false after a sign-out. */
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
    /** The complete header value, "Bearer …", or undefined. It is this window's own: a browser may refuse to keep any. */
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

    /** Takes up the last visit: a remembered user stays without a question, a lone token fetches its user. */
    async restore() {
      this.busy = false
      const token = sharedToken()
      if (!token) {
        this.selectStrategy(entries.read('strategy') === 'password_grant' ? 'password_grant' : 'local')
        // Signed out meanwhile in another tab or at another club's address.
        if (this.user) this.signOut()
        return
      }
      // At another club's address somebody else has signed in since.
      const left = storage.read(`auth.${tokenEntry()}`)
      if (left && left !== token) this.$patch({ user: null, loggedIn: false })
      // Written again, a token lasts a year from the last visit.
      this.useToken(token, sharedStrategy())
      if (!this.user) await this.refreshUser()
    },

    /** Whether another window has signed out, or in as somebody else, and this one has not followed yet. */
    isOutdated() {
      const shared = sharedToken()
      return shared !== undefined && shared !== (this.token() ?? false)
    },

    /** Does as the other window did. */
    async follow() {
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

    /** A new token for who is signed in, whose old one is refused; he and his page stay. */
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
      const asked = club.id
      const { data } = await http.get<{ user: SignedInUser }>(strategies[this.strategy].user)
      // An answer that comes after a sign-out, or for the account before this one, is nobody's any more.
      if (this.token() !== token) return
      // Membership and rights are those of the club before this one. On a first visit the club has only become known.
      if (asked && club.id !== asked) return
      lastAnswer = Date.now()
      // A language chosen since is not in this answer yet.
      const { lang: chosen } = this.user || {}
      this.setUser({ ...data.user, lang: chosen && chosen !== lang ? chosen : data.user.lang })
    },

    /**
     * For screens that open: memberships, rights and balance may have changed since the last one. Fails
     * silently; answers whether the user is as the back end knows him.
     */
    async keepFresh() {
      if (isRecent(lastAnswer, freshness)) return true
      opening ??= this.refreshUser().then(() => true, () => false).finally(() => (opening = undefined))
      return opening
    },

    setUser(user: SignedInUser) {
      this.user = { ...user, is_admin: user.admin.includes(useClubStore().id) }
      this.loggedIn = true
    },

    signOut() {
      const { logout } = strategies[this.strategy]
      if (logout && this.token()) http.post(logout).catch(() => undefined)
      for (const kind of ['_token', '_refresh_token']) entries.write(`${kind}.${this.strategy}`, false)
      this.setHeader(false)
      this.user = false
      this.loggedIn = false
    },
  },
})
