import { watch } from 'vue'
import { firstPageShown } from '@/router/firstPage'
import { isPhone, onResume } from '@/app/phone'
import { endFormerRegistration, listenOnPhone, listenOnWeb, renewOnPhone } from '@/composables/push'
import { settings } from '@/app/settings'
import { router } from '@/router'
import { useAuthStore } from '@/store/auth'
import { useNotificationsStore } from '@/store/notifications'
import type { Step } from '.'

/**
 * Counts the visit. Google's script also sends the address of each page that opens. It stops, or never loads, when an
 * address contains a token.
 */
async function countVisit() {
  const { measurementId } = settings.push
  if (!measurementId) return
  const stopped = `ga-disable-${measurementId}`
  router.beforeEach(({ path }) => {
    if (/\/login\/(reset|social)/.test(path)) Object.assign(window, { [stopped]: true })
  })
  await firstPageShown()
  if (stopped in window) return
  const { countVisits } = await import('@/app/visitCount')
  await countVisits()
}

async function listen() {
  await firstPageShown()
  const auth = useAuthStore()
  async function followUser() {
    await endFormerRegistration().catch(() => undefined)
    if (isPhone() && auth.loggedIn) await renewOnPhone().catch(() => undefined)
  }
  if (isPhone()) await listenOnPhone()
  watch(() => auth.user && auth.user.id, followUser, { immediate: true })
  await onResume(followUser)
  if (!isPhone() && window.Notification?.permission === 'granted') {
    useNotificationsStore().setGranted()
    await listenOnWeb()
  }
}

/** Counts the visit and listens to push messages. In browsers, loads the code for messages only if the user has allowed them. */
export const push: Step = () => {
  countVisit().catch(() => undefined)
  listen().catch(() => undefined)
}
