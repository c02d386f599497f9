import { browserLocale } from '@/app/i18n'
import { pageFailed } from '@/app/failure'
import { router } from '@/router'
import { layoutOf } from '@/router/layouts'
import { followAddress, localePath } from '@/router/locale'
import { useAuthStore } from '@/store/auth'
import { useClubStore } from '@/store/club'
import { useUserPreferenceStore } from '@/store/userPreference'
import type { Step } from '.'

const openToVisitors = /\/(login|registration)|stream/

/** What happens before a page opens: its language, a fresh club, and the sign-in that most pages ask for. */
export const navigation: Step = () => {
  const auth = useAuthStore()
  const club = useClubStore()
  const preferences = useUserPreferenceStore()

  followAddress()
  router.beforeEach(to => {
    club.init_club()
    if (auth.loggedIn || layoutOf(to) !== 'default' || openToVisitors.test(to.path)) return
    return localePath('/login', preferences.language ?? browserLocale())
  })
  router.onError(pageFailed)
}
