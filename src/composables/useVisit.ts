import { onScopeDispose } from 'vue'
import { exitApplication, limitTextZoom, onBackButton, platform } from '@/app/phone'
import { locale } from '@/app/i18n'
import { baseName, router } from '@/router'
import { localePath, setLocale } from '@/router/locale'
import { useAuthStore } from '@/store/auth'
import { useClubStore } from '@/store/club'
import { useLoginStore } from '@/store/login'
import { handleBack } from './backButton'

/** Switches to the account's language, unless the user chooses another one while the account loads. */
export async function switchToAccountLanguage() {
  const auth = useAuthStore()
  const localeBefore = locale.value
  const isFresh = await auth.keepFresh()
  if (isFresh && auth.user && locale.value === localeBefore) await setLocale(auth.user.lang)
}

/** Makes sure that a club is known. If not, opens the page on which the user chooses one. */
export async function requireClub() {
  const club = useClubStore()
  if (!club.id) await club.init_club()
  const { path, fullPath } = router.currentRoute.value
  // Doesn't interrupt a sign-in: the user chooses the club afterwards.
  if (club.id || path.includes('/login')) return
  useLoginStore().back = fullPath
  await router.replace(localePath('/login/club'))
}

/** Runs whenever the default layout opens. */
export async function startVisit() {
  switchToAccountLanguage()
  await limitTextZoom()
  await requireClub()
}

/** Android's back button closes what is open on the page. If nothing is, it goes back, and on the home page it exits. */
export function useBackButton() {
  if (platform() !== 'android') return
  const listening = onBackButton(() => {
    if (handleBack()) return
    if (baseName() === 'index') exitApplication()
    else router.back()
  })
  onScopeDispose(() => listening.then(stop => stop()))
}
