import { browserLocale, locale } from '@/app/i18n'
import { useClubStore } from '@/store/club'
import { useLoginStore } from '@/store/login'
import { useUserPreferenceStore } from '@/store/userPreference'
import { router } from '.'
import { inLocale, localePath } from './locale'

/** The sign-in page in the language of a visitor, which afterwards leads to the address given. */
export function signInFor(address: string) {
  useLoginStore().back = address
  return localePath('/login', useUserPreferenceStore().language ?? browserLocale())
}

/** Leads from the page shown to the sign-in, and after it back. */
export function askToSignIn() {
  useLoginStore().back = router.currentRoute.value.fullPath
  return router.push(localePath('/login'))
}

/** After a sign-in: the page that asked for it, or the home page; where no club is known, the choice of one before it. */
export async function openAfterSignIn(code = locale.value) {
  const hasClub = await useClubStore().getId()
  return router.replace(inLocale(hasClub ? useLoginStore().back : '/login/club', code))
}
