import type { RouteLocationNormalized } from 'vue-router'
import { pageFailed } from '@/composables/failure'
import { onWake } from '@/composables/onWake'
import { hasUnsaved } from '@/composables/unsavedInput'
import { setPageOpening } from '@/composables/usePageLoading'
import { router } from '@/router'
import { layoutOf } from '@/router/layouts'
import { followAddress } from '@/router/locale'
import { canExist } from '@/router/params'
import { signInFor } from '@/router/signInPage'
import { useAuthStore } from '@/store/auth'
import { useClubStore } from '@/store/club'
import { useLoginStore } from '@/store/login'
import type { Step } from '.'

const openToVisitors = /\/(login|registration)|stream/

/** Whether a page opens only to somebody who is signed in. */
export const requiresSignIn = (page: RouteLocationNormalized) => layoutOf(page) === 'default' && !openToVisitors.test(page.path)

/** What happens before a page opens: its language, a fresh club, and the sign-in that most pages ask for. */
export const navigation: Step = () => {
  const auth = useAuthStore()
  const club = useClubStore()
  const login = useLoginStore()

  // A page that stays open needs what a page gets that opens.
  onWake(async () => {
    const { last_update } = club
    const isUserFresh = await auth.keepFresh()
    await club.init_club({ force: true })
    return isUserFresh && club.last_update !== last_update
  })

  followAddress(hasUnsaved)
  router.beforeEach(to => {
    // The address stays, as that of a page that there isn't.
    if (!canExist(to)) return { name: 'unknown', params: { unknown: to.path.split('/').slice(1) }, query: to.query, hash: to.hash }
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
