import { onScopeDispose } from 'vue'
import { exitApplication, limitTextZoom, onBackButton, platform } from '@/app/phone'
import { locale } from '@/app/i18n'
import { baseName, router } from '@/router'
import { localePath, setLocale } from '@/router/locale'
import { useAuthStore } from '@/store/auth'
import { useClubStore } from '@/store/club'
import { useLoginStore } from '@/store/login'
import { handleBack } from './backButton'

/** The interface follows the account's language, unless the user has chosen another while it was asked for. */
export async function speakAccountLanguage() {
  const auth = useAuthStore()
  const spoken = locale.value
  const isFresh = await auth.keepFresh()
  if (isFresh && auth.user && locale.value === spoken) await setLocale(auth.user.lang)
}

/** Without a club there is nothing to show but the choice of one. */
export async function findClub() {
  const club = useClubStore()
  if (!club.id) await club.init_club()
  const { path, fullPath } = router.currentRoute.value
  // A sign-in that is under way, or has failed, ends on its own page.
  if (club.id || path.includes('/login')) return
  useLoginStore().back = fullPath
  await router.replace(localePath('/login/club'))
}

/** What starts a visit, each time a page of the default layout follows one of another. */
export async function startVisit() {
  speakAccountLanguage()
  await limitTextZoom()
  await findClub()
}

/** Android's back button closes a dialog, else goes back, and from the home page out of the application. */
export function useBackButton() {
  if (platform() !== 'android') return
  const listening = onBackButton(() => handleBack() || (baseName() === 'index' ? exitApplication() : router.back()))
  onScopeDispose(() => listening.then(stop => stop()))
}
