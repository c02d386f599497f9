import { nextTick } from 'vue'
import { confirmLeaving } from './unsavedInput'
import { locale } from '@/app/i18n'
import { storage } from '@/app/storage'
import { router } from '@/router'
import { localePath } from '@/router/locale'
import { useAuthStore } from '@/store/auth'
import { useUserPreferenceStore } from '@/store/userPreference'

/** Signs the user out and opens the sign-in page. Only the club and the preferences stay on this device. */
export function useSignOut() {
  const auth = useAuthStore()

  return async function signOut() {
    if (!await confirmLeaving()) return
    const signInPage = localePath('/login', locale.value)
    auth.signOut()
    // Waits until the stores have saved their state after the sign-out.
    await nextTick()
    storage.clear()
    // Saves the club and the preferences again.
    useUserPreferenceStore().$patch({})
    await router.push(signInPage)
  }
}
