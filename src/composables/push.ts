import { askForPush, isPhone, listenToPush, openOutside, platform, pushAllowed, pushUndecided, registerForPush } from '@/app/phone'
import { http } from '@/app/http'
import { settings } from '@/app/settings'
import { toast } from './toast'
import { router } from '@/router'
import { addressLocale, localePath } from '@/router/locale'
import { useAuthStore } from '@/store/auth'
import { useNotificationsStore } from '@/store/notifications'

const failed = () => toast.danger('Došlo je do greške prilikom aktivacije primanja obavijesti')

/** Ties a push token to the signed-in user. */
async function sendToken(token: string, announce: boolean, source?: string) {
  try {
    await http.post('v2/notification/subscribe', { token, source })
    if (announce) toast.success('Uspješno ste aktivirali primanje obavijesti')
  } catch {
    if (announce) failed()
  }
}

/** Where a notification leads: a path or an address of one of our clubs opens here, any other outside. */
export function openMessage(url?: string) {
  if (!url) return
  let address: URL
  try {
    // A bare path counts as an address of a club.
    address = new URL(url, `https://club.${settings.serviceDomain}`)
  } catch {
    return
  }
  if (!address.hostname.endsWith(`.${settings.serviceDomain}`)) return openOutside(address.href)
  const path = address.pathname + address.search + address.hash
  // Senders write Croatian paths; the reader keeps the language that is on.
  return router.push(addressLocale(path) === 'hr' ? localePath(path) : path)
}

const showMessage = (body?: string) => body && toast.info(body)

/** The phone's registrations that renew a token, without the user having asked, go unannounced. */
let renewing = false

/** Listens to the phone's push service; the start-up does it once. */
export const listenOnPhone = () => listenToPush({
  received: message => showMessage(message.body),
  registered: token => {
    const announce = !renewing
    renewing = false
    if (!useAuthStore().loggedIn) return
    sendToken(token, announce, platform())
    const notifications = useNotificationsStore()
    notifications.setGranted()
    notifications.setRegister()
  },
  refused: () => {
    if (!renewing) failed()
    renewing = false
  },
  tapped: message => openMessage(message.data?.url),
})

/** Sends the phone's token again where the user lets notifications through. */
export async function renewOnPhone() {
  if (!await pushAllowed()) return
  renewing = true
  await useNotificationsStore().hasGranted()
}

const web = () => import('@/app/webPush')
let listening = false

/** Shows what arrives while a page of the application is in front; the background worker shows the rest. */
export async function listenOnWeb() {
  if (listening) return
  listening = true
  await (await web()).onForegroundMessage(showMessage)
}

/** Whether asking the user for push messages can still bring them: a refusal is final. */
export const canAskForPush = async () =>
  isPhone() ? pushUndecided() : Boolean(settings.push.projectId) && window.Notification?.permission === 'default'

/**
 * Turns push messages on for this device, asking the user where that is needed. `refused` is what a
 * browser's user reads who did not allow them.
 */
export async function subscribe(refused = 'Molimo vas da omogućite primanje obavijesti potvrdom na iskočni prozor') {
  if (isPhone()) {
    renewing = false
    if (await askForPush()) await registerForPush()
    else toast.info('obavijestiSuIskljueneUkljuiIhUPostavkamaTelefona')
    return
  }
  const token = await (await web()).pushToken().catch(() => undefined)
  if (token) {
    useNotificationsStore().setGranted()
    await Promise.all([sendToken(token, true), listenOnWeb()])
  } else if (window.Notification?.permission === 'granted') {
    failed()
  } else {
    toast.info(refused)
  }
}
