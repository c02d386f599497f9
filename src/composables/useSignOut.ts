import { nextTick } from 'vue'
import { confirmLeaving } from './unsavedInput'
import { locale } from '@/app/i18n'
import { storage } from '@/app/storage'
import { router } from '@/router'
import { localePath } from '@/router/locale'
import { useAuthStore } from '@/store/auth'
import { useUserPreferenceStore } from '@/store/userPreference'

/** Signs the user out, leaves nothing of him on this device but its club and preferences, and ends on the sign-in page. */
export function useSignOut() {
  const auth = useAuthStore()

  return async function signOut() {
    if (!await confirmLeaving()) return
    const signInPage = localePath('/login', locale.value)
    auth.signOut()
    // The stores write themselves down once more after a change.
    await nextTick()
    storage.clear()
    useUserPreferenceStore().$patch({})
    await router.push(signInPage)
  }
}
