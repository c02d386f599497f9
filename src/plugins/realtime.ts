import { watch } from 'vue'
import { firstPageShown } from '@/router/firstPage'
import { onResume } from '@/app/phone'
import { connect, onConnectionError, reconnect } from '@/app/realtime'
import { settings } from '@/app/settings'
import { retryOnline } from '@/composables/useOnline'
import { useAuthStore } from '@/store/auth'
import { useNotificationsStore } from '@/store/notifications'
import type { Step } from '.'

/** Connects to live updates when the first page is shown, also for visitors. Connects again when the user changes. */
export const realtime: Step = () => {
  const auth = useAuthStore()
  const notifications = useNotificationsStore()
  watch(() => auth.user && auth.user.id, () => {
    notifications.leave()
    reconnect()
  }, { flush: 'sync' })
  // Loads the number again: notifications sent without a connection were missed.
  const catchUp = () => void notifications.init()
  onConnectionError(catchUp)
  retryOnline(catchUp)
  onResume(catchUp).catch(() => undefined)
  if (settings.realtimeKey) firstPageShown().then(connect)
}
