import type { RouteLocationNormalized } from 'vue-router'
import { pageFailed } from '@/composables/failure'
import { onWake } from '@/composables/onWake'
import { hasUnsaved } from '@/composables/unsavedInput'
import { setPageOpening } from '@/composables/usePageLoading'
import { router } from '@/router'
import { layoutOf } from '@/router/layouts'
import { followAddress } from '@/router/locale'
import { hasValidParams } from '@/router/params'
import { signInFor } from '@/router/signInPage'
import { useAuthStore } from '@/store/auth'
import { useClubStore } from '@/store/club'
import { useLoginStore } from '@/store/login'
import type { Step } from '.'

const openToVisitors = /\/(login|registration)|stream/

/** Whether only signed-in users can open a page. */
export const requiresSignIn = (page: RouteLocationNormalized) => layoutOf(page) === 'default' && !openToVisitors.test(page.path)

/** Runs when a page opens: sets the language, refreshes the club and redirects visitors to the sign-in. */
export const navigation: Step = () => {
  const auth = useAuthStore()
  const club = useClubStore()
  const login = useLoginStore()

  // Opening a page refreshes the user and the club. A page that stays open needs the same.
  onWake(async () => {
    const { last_update } = club
    const isUserFresh = await auth.keepFresh()
    await club.init_club({ force: true })
    return isUserFresh && (club.mustBeChosen || club.last_update !== last_update)
  })

  followAddress(hasUnsaved)
  router.beforeEach(to => {
    // Shows the page for unknown addresses, and keeps the address.
    if (!hasValidParams(to)) return { name: 'unknown', params: { unknown: to.path.split('/').slice(1) }, query: to.query, hash: to.hash }
    club.init_club()
    if (!auth.loggedIn && requiresSignIn(to)) return signInFor(to.fullPath)
  })
  router.afterEach(to => {
    if (!to.path.includes('/login')) login.back = '/'
  })
  router.beforeEach(() => setPageOpening(true))
  router.afterEach(() => setPageOpening(false))
  router.onError((error, to) => {
    setPageOpening(false)
    pageFailed(error, to)
  })
}
