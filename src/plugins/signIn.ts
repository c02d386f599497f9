import { watch } from 'vue'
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

/** Another window signed out, or in as somebody else: this one does the same at once. */
async function followOtherWindows() {
  const auth = useAuthStore()
  if (!auth.isOutdated()) return
  const former = auth.user
  await auth.follow().catch(() => undefined)
  if (isSignInPage()) {
    if (auth.loggedIn) await openAfterSignIn()
  } else if (!auth.loggedIn && asksForSignIn(router.currentRoute.value)) await askToSignIn()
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

/** Restores the last sign-in; without a back end the visitor simply counts as signed out. */
export const signIn: Step = async () => {
  const auth = useAuthStore()
  const club = useClubStore()
  await auth.restore().catch(() => undefined)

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
