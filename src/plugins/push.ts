import { watch } from 'vue'
import { firstPageShown } from '@/router/firstPage'
import { isPhone, onResume } from '@/app/phone'
import { listenOnPhone, listenOnWeb, renewOnPhone } from '@/composables/push'
import { settings } from '@/app/settings'
import { useAuthStore } from '@/store/auth'
import { useNotificationsStore } from '@/store/notifications'
import type { Step } from '.'

async function start() {
  await firstPageShown()
  if (settings.push.measurementId) import('@/app/visitCount').then(({ countVisits }) => countVisits()).catch(() => undefined)
  if (isPhone()) {
    await listenOnPhone()
    const auth = useAuthStore()
    const renew = () => auth.loggedIn && renewOnPhone().catch(() => undefined)
    watch(() => auth.user && auth.user.id, renew, { immediate: true })
    await onResume(renew)
  } else if (window.Notification?.permission === 'granted') {
    useNotificationsStore().setGranted()
    await listenOnWeb()
  }
}

/** Starts to listen to push messages. In browsers, loads the code only if the user has allowed them. */
export const push: Step = () => {
  start().catch(() => undefined)
}
