import { watch } from 'vue'
import { firstPageShown } from '@/router/firstPage'
import { failureStatus, http, resend, sentToken } from '@/app/http'
import { isPhone } from '@/app/phone'
import { showMissingCode } from '@/composables/showError'
import { toasts } from '@/composables/toast'
import { discardInput } from '@/composables/unsavedInput'
import { openDialog } from '@/composables/useDialog'
import { router } from '@/router'
import { prefetch } from '@/router/prefetch'
import { askToSignIn, openAfterSignIn } from '@/router/signInPage'
import { useAuthStore } from '@/store/auth'
import { useClubStore } from '@/store/club'
import { useUserCompetitionsStore } from '@/store/userCompetitions'
import { requiresSignIn } from './navigation'
import type { Step } from '.'

const isSignInPage = () => router.currentRoute.value.path.includes('/login')

async function openIfSignedIn() {
  if (useAuthStore().loggedIn && isSignInPage()) await openAfterSignIn()
}

/** Follows another window, or a later page of this one, that has signed out or signed in another user. */
async function followOtherWindows() {
  const auth = useAuthStore()
  if (!auth.isOutdated()) return
  const userBefore = auth.user
  await auth.followOtherWindow().catch(() => undefined)
  if (isSignInPage()) await openIfSignedIn()
  else if (!auth.loggedIn && requiresSignIn(router.currentRoute.value)) await askToSignIn()
  else if (userBefore && !(auth.user && auth.user.id === userBefore.id)) {
    // Removes the previous user's data from the screen.
    discardInput()
    location.reload()
  }
}

const loadDialog = () => import('@/components/Login/SignInAgain.vue')
// Loaded early: after a new release, the server may no longer have this file.
prefetch(loadDialog)

/**
 * Lets the user sign in again after the back end has refused their token: it expires after a year, and administrators
 * can revoke it. The dialog opens over the page, which keeps its input.
 */
async function renew(refused: string) {
  const auth = useAuthStore()
  if (auth.isOutdated()) await followOtherWindows()
  if (auth.token() !== refused) return
  if (!auth.loggedIn || isSignInPage()) return auth.signOut()
  const dialog = await loadDialog().catch(showMissingCode)
  if (!dialog) return
  // Opens the dialog again if another page has opened, which closes all dialogs.
  while (auth.token() === refused) await openDialog(dialog.default)
  if (auth.loggedIn) return
  await askToSignIn()
  // Removes error messages of requests that failed because of the refused token.
  toasts.splice(0)
}

/**
 * The pending renewals, by refused token. A renewal may first try the token of another window. If that is refused, too,
 * it needs its own renewal. With a shared one, they would wait for each other.
 */
const renewals = new Map<string, Promise<void>>()

/** Sends a request again after its refused token has been renewed. */
async function retryAfterRenewal(error: unknown) {
  const auth = useAuthStore()
  const refused = sentToken(error)
  if (failureStatus(error) !== 401 || !refused || refused !== auth.token()) throw error
  const user = auth.user
  const renewal = renewals.get(refused) ?? renew(refused).finally(() => renewals.delete(refused))
  renewals.set(refused, renewal)
  await renewal
  const isSame = user && auth.user && user.id === auth.user.id && auth.token() !== refused
  if (!isSame) throw error
  return resend(error)
}

/** Milliseconds that the start-up waits for the user's account. If it loads later, the sign-in page closes by itself. */
const timeout = 5000

async function restore() {
  const auth = useAuthStore()
  const restored = auth.restore().catch(() => undefined)
  const isLate = await Promise.race([restored, new Promise<true>(late => setTimeout(late, timeout, true))])
  if (isLate) restored.then(firstPageShown).then(openIfSignedIn)
}

/** Restores the last sign-in. If the back end can't be reached, the user starts signed out. */
export const signIn: Step = async () => {
  const auth = useAuthStore()
  const club = useClubStore()
  await restore()

  http.interceptors.response.use(undefined, retryAfterRenewal)
  window.addEventListener('storage', followOtherWindows)
  // Windows on other clubs' hosts share only the cookie, which has no event for changes.
  window.addEventListener('focus', followOtherWindows)
  // The back button may restore a page from memory as it was before a sign-out.
  window.addEventListener('pageshow', ({ persisted }) => {
    if (!persisted || !auth.isOutdated()) return
    // The user agreed to lose their input when they left the page. Asking again would keep the page on the screen.
    discardInput()
    followOtherWindows()
  })

  watch(() => auth.user && auth.user.id, () => useUserCompetitionsStore().$reset())
  watch(() => club.id, (_, clubBefore) => {
    if (auth.user) auth.setUser(auth.user)
    // The loaded membership is that of the previous club.
    if (clubBefore) auth.refreshUser().catch(() => undefined)
  })
  if (!isPhone()) return
  watch(() => auth.user, user => {
    if (club.id || !user || !user.primary_club_id) return
    club.setId(user.primary_club_id)
    club.init_club()
  }, { immediate: true })
}
