import { browserLocale, locale } from '@/app/i18n'
import { useClubStore } from '@/store/club'
import { useLoginStore } from '@/store/login'
import { useUserPreferenceStore } from '@/store/userPreference'
import { router } from '.'
import { inLocale, localePath } from './locale'

/** Returns the address of the sign-in page in the visitor's language. After the sign-in, `address` opens. */
export function signInFor(address: string) {
  useLoginStore().back = address
  return localePath('/login', useUserPreferenceStore().language ?? browserLocale())
}

/** Opens the sign-in page, and after the sign-in the current page again. */
export function askToSignIn() {
  useLoginStore().back = router.currentRoute.value.fullPath
  return router.push(localePath('/login'))
}

/** Opens the page that required the sign-in, or the home page. If no club is known, the user chooses one first. */
export async function openAfterSignIn(code = locale.value) {
  const hasClub = await useClubStore().getId()
  return router.replace(inLocale(hasClub ? useLoginStore().back : '/login/club', code))
}
