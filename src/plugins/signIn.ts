import { watch } from 'vue'
import { firstPage } from '@/app/firstPage'
import { failureStatus, http, sentToken } from '@/app/http'
import { isPhone } from '@/app/phone'
import { toast, toasts } from '@/composables/toast'
import { router } from '@/router'
import { askToSignIn, openAfterSignIn } from '@/router/signInPage'
import { useAuthStore } from '@/store/auth'
import { useClubStore } from '@/store/club'
import { asksForSignIn } from './navigation'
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
  else if (!auth.loggedIn && asksForSignIn(router.currentRoute.value)) await askToSignIn()
  // Nothing that the former user saw stays on the screen.
  else if (former) location.reload()
}

/** A token runs out after a year, and an administrator can end it. */
async function tokenRefused() {
  const auth = useAuthStore()
  if (auth.isOutdated()) return followOtherWindows()
  const wasSignedIn = auth.loggedIn
  auth.signOut()
  if (!wasSignedIn || isSignInPage()) return
  await askToSignIn()
  // What the page said of its failed requests explains nothing.
  toasts.splice(0)
  toast.info('vaaPrijavaJeIsteklaPrijaviteSePonovno', null, 8000)
}

/** For so many milliseconds the start waits for the user's record; one that comes later signs him in from the sign-in page. */
const patience = 5000

async function restore() {
  const auth = useAuthStore()
  const restored = auth.restore().catch(() => undefined)
  const isLate = await Promise.race([restored, new Promise<true>(late => setTimeout(late, patience, true))])
  if (isLate) restored.then(firstPage).then(openIfSignedIn)
}

/** Restores the last sign-in; without a back end the visitor simply counts as signed out. */
export const signIn: Step = async () => {
  const auth = useAuthStore()
  const club = useClubStore()
  await restore()

  http.interceptors.response.use(undefined, error => {
    if (failureStatus(error) === 401 && auth.token() && sentToken(error) === auth.token()) tokenRefused()
    throw error
  })
  window.addEventListener('storage', followOtherWindows)
  // Windows at other clubs' addresses share only the cookie, and that tells of no change.
  window.addEventListener('focus', followOtherWindows)

  watch(() => club.id, () => auth.user && auth.setUser(auth.user))
  if (!isPhone()) return
  watch(() => auth.user, user => {
    if (club.id || !user || !user.primary_club_id) return
    club.setId(user.primary_club_id)
    club.init_club()
  }, { immediate: true })
}
