import {
  askForPush, isPhone, listenToPush, openOutside, platform, pushAllowed, pushUndecided, registerForPush, unregisterFromPush,
} from '@/app/phone'
import { http } from '@/app/http'
import { settings } from '@/app/settings'
import { storage } from '@/app/storage'
import { toast } from './toast'
import { router } from '@/router'
import { addressLocale, localePath } from '@/router/locale'
import { useAuthStore } from '@/store/auth'
import { useNotificationsStore } from '@/store/notifications'

const failed = () => toast.danger('Došlo je do greške prilikom aktivacije primanja obavijesti')

/** Registers a device's push token for the signed-in user. `announce` shows the user the result. */
async function sendToken(token: string, announce: boolean, source?: string) {
  try {
    await http.post('v2/notification/subscribe', { token, source })
    if (announce) toast.success('Uspješno ste aktivirali primanje obavijesti')
  } catch {
    if (announce) failed()
  }
}

/** Opens the link of a notification. Paths and clubs' addresses open in the application, others in the browser. */
export function openNotificationLink(url?: string) {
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
  // A link without a language prefix opens in the current language. Others keep theirs.
  return router.push(addressLocale(path) === 'hr' ? localePath(path) : path)
}

const showMessage = (body?: string) => body && toast.info(body)

/** True during a renewal that the user didn't start: they get no message about the result. */
let renewing = false

/** Listens to the phone's push service. Called once, at the start of the application. */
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
  tapped: message => openNotificationLink(message.data?.url),
})

/** Sends the phone's token again if the user allows notifications. */
export async function renewOnPhone() {
  if (!await pushAllowed()) return
  renewing = true
  await useNotificationsStore().hasGranted()
}

const web = () => import('@/app/webPush')
let listening = false

/** Shows messages that arrive while the application is visible. Otherwise the service worker shows them. */
export async function listenOnWeb() {
  if (listening) return
  listening = true
  await (await web()).onForegroundMessage(showMessage)
}

/** Ends this device's registration for push messages. */
async function unregister() {
  if (isPhone()) {
    if (await pushAllowed()) await unregisterFromPush()
    return
  }
  if (window.Notification?.permission !== 'granted') return
  // Firebase's own function would keep the subscription if its server can't be reached. This is the scope of its worker.
  const worker = await navigator.serviceWorker.getRegistration('/firebase-cloud-messaging-push-scope')
  const subscription = await worker?.pushManager.getSubscription()
  await subscription?.unsubscribe()
}

/** The storage entry with the id of the user who was last signed in on this device. Empty after a sign-out. */
const lastUser = 'push.user'

/**
 * Ends the registration of a user who has signed out or was replaced by another. Otherwise the device would still show
 * their messages. Also call it at the start: the user may have signed out on another club's host.
 */
export async function endFormerRegistration() {
  const { user, token } = useAuthStore()
  // The account of the signed-in user is still loading.
  if (!user && token()) return
  const id = user ? String(user.id) : ''
  const before = storage.read(lastUser)
  if (!id || (before && before !== id)) await unregister()
  storage.write(lastUser, id)
}

/** Whether this device can receive push messages. Safari on an iPhone can't, unless the application is on the home screen. */
export const supportsPush = () => isPhone() || 'Notification' in window

/** Whether the browser or phone can still ask the user to allow push messages. After a refusal it can't. */
export const canAskForPush = async () =>
  isPhone() ? pushUndecided() : Boolean(settings.push.projectId) && window.Notification?.permission === 'default'

/**
 * Turns on push messages for this device. Asks the user for permission if needed. `refused` is shown in browsers if
 * the user doesn't allow them.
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
