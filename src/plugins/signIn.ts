import { watch } from 'vue'
import { isPhone } from '@/app/phone'
import { useAuthStore } from '@/store/auth'
import { useClubStore } from '@/store/club'
import type { Step } from '.'

/** Restores the last sign-in; without a back end the visitor simply counts as signed out. */
export const signIn: Step = async () => {
  const auth = useAuthStore()
  const club = useClubStore()
  await auth.restore().catch(() => undefined)

  watch(() => club.id, () => auth.user && auth.setUser(auth.user))
  if (!isPhone()) return
  watch(() => auth.user, user => {
    if (club.id || !user || !user.primary_club_id) return
    club.setId(user.primary_club_id)
    club.init_club()
  }, { immediate: true })
}
