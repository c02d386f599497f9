import { watch } from 'vue'
import { firstPage } from '@/app/firstPage'
import { isPhone } from '@/app/phone'
import { listenOnPhone, listenOnWeb, renewOnPhone } from '@/app/push'
import { useAuthStore } from '@/store/auth'
import { useNotificationsStore } from '@/store/notifications'
import type { Step } from '.'

async function start() {
  await firstPage()
  if (isPhone()) {
    await listenOnPhone()
    const auth = useAuthStore()
    watch(() => auth.user && auth.user.id, user => user && renewOnPhone().catch(() => undefined), { immediate: true })
  } else if (window.Notification?.permission === 'granted') {
    useNotificationsStore().setGranted()
    await listenOnWeb()
  }
}

/** Push messages, listened to once a run. Browsers that never allowed them load nothing of it. */
export const push: Step = () => {
  start().catch(() => undefined)
}
