import { nextTick } from 'vue'
import { locale } from '@/app/i18n'
import { storage } from '@/app/storage'
import { router } from '@/router'
import { localePath } from '@/router/locale'
import { useAuthStore } from '@/store/auth'

/** Signs the user out, leaves nothing of him on this device, and ends on the sign-in page. */
export function useSignOut() {
  const auth = useAuthStore()

  return async function signOut() {
    const signInPage = localePath('/login', locale.value)
    auth.signOut()
    // The stores write themselves down once more after a change.
    await nextTick()
    storage.clear()
    await router.push(signInPage)
  }
}
