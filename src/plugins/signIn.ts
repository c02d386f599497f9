import { defineAsyncComponent, watch } from 'vue'
import { firstPageShown } from '@/router/firstPage'
import { failureStatus, http, resend, sentToken } from '@/app/http'
import { isPhone } from '@/app/phone'
import { toasts } from '@/composables/toast'
import { discardInput } from '@/composables/unsavedInput'
import { openDialog } from '@/composables/useDialog'
import { router } from '@/router'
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

/** Another window signed out, or in as somebody else: this one does the same at once. */
async function followOtherWindows() {
  const auth = useAuthStore()
  if (!auth.isOutdated()) return
  const former = auth.user
  await auth.follow().catch(() => undefined)
  if (isSignInPage()) await openIfSignedIn()
  else if (!auth.loggedIn && requiresSignIn(router.currentRoute.value)) await askToSignIn()
  else if (former && !(auth.user && auth.user.id === former.id)) {
    // Nothing that another user saw stays on the screen.
    discardInput()
    location.reload()
  }
}

const SignInAgain = defineAsyncComponent(() => import('@/components/Login/SignInAgain.vue'))

/** A token runs out after a year, and an administrator can end it: its user signs in again over the page, which keeps what he typed. */
async function renew(refused: string) {
  const auth = useAuthStore()
  if (auth.isOutdated()) await followOtherWindows()
  if (auth.token() !== refused) return
  if (!auth.loggedIn || isSignInPage()) return auth.signOut()
  // Again where another page has opened meanwhile: it closes all dialogs.
  while (auth.token() === refused) await openDialog(SignInAgain)
  if (auth.loggedIn) return
  await askToSignIn()
  // The page's requests failed for want of a sign-in: its "an error occurred" would mislead here.
  toasts.splice(0)
}

let renewal: Promise<void> | undefined

/** Sends a request once more when its refused token has been renewed. */
async function repeatRenewed(error: unknown) {
  const auth = useAuthStore()
  const refused = sentToken(error)
  if (failureStatus(error) !== 401 || !refused || refused !== auth.token()) throw error
  const user = auth.user
  renewal ??= renew(refused).finally(() => (renewal = undefined))
  await renewal
  const isSame = user && auth.user && user.id === auth.user.id && auth.token() !== refused
  if (!isSame) throw error
  return resend(error)
}

/** For so many milliseconds the start waits for the user's record; one that comes later signs him in from the sign-in page. */
const timeout = 5000

async function restore() {
  const auth = useAuthStore()
  const restored = auth.restore().catch(() => undefined)
  const isLate = await Promise.race([restored, new Promise<true>(late => setTimeout(late, timeout, true))])
  if (isLate) restored.then(firstPageShown).then(openIfSignedIn)
}

/** Restores the last sign-in; without a back end the visitor simply counts as signed out. */
export const signIn: Step = async () => {
  const auth = useAuthStore()
  const club = useClubStore()
  await restore()

  http.interceptors.response.use(undefined, repeatRenewed)
  window.addEventListener('storage', followOtherWindows)
  // Windows at other clubs' addresses share only the cookie, and that tells of no change.
  window.addEventListener('focus', followOtherWindows)

  watch(() => auth.user && auth.user.id, () => useUserCompetitionsStore().$reset())
  watch(() => club.id, (_, former) => {
    if (auth.user) auth.setUser(auth.user)
    // His membership is the former club's.
    if (former) auth.refreshUser().catch(() => undefined)
  })
  if (!isPhone()) return
  watch(() => auth.user, user => {
    if (club.id || !user || !user.primary_club_id) return
    club.setId(user.primary_club_id)
    club.init_club()
  }, { immediate: true })
}
