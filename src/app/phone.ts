import type { CapacitorGlobal } from '@capacitor/core'
import { t } from './i18n'

// The phone application's web view brings the bridge along. A browser has none, and none of the plug-ins is loaded there.
type Platform = 'web' | 'ios' | 'android'

const bridge = () => (window as { Capacitor?: Partial<CapacitorGlobal> }).Capacitor

export const platform = () => (bridge()?.getPlatform?.() ?? 'web') as Platform
export const isPhone = () => platform() !== 'web'

// A plug-in answers every name, "then" too, so a promise must never resolve to one: these resolve to its module.
const app = () => import('@capacitor/app')
const push = () => import('@capacitor/push-notifications')

export async function hideSplash() {
  if (isPhone()) await (await import('@capacitor/splash-screen')).SplashScreen.hide()
}

/** Above 1.1 the system's text zoom breaks the layout of the denser screens. */
export async function limitTextZoom(largest = 1.1) {
  if (!isPhone()) return
  const { TextZoom } = await import('@capacitor/text-zoom')
  if ((await TextZoom.get()).value > largest) await TextZoom.set({ value: largest })
}

/** Android's back button; answers how to stop listening. */
export async function onBackButton(pressed: () => void) {
  const listener = await (await app()).App.addListener('backButton', pressed)
  return () => listener.remove()
}

export const exitApplication = async () => (await app()).App.exitApp()

export async function onOpenedLink(opened: (url: string) => void) {
  if (isPhone()) await (await app()).App.addListener('appUrlOpen', ({ url }) => opened(url))
}

/** The user comes back to the phone application; answers how to stop listening. On the web it never calls. */
export async function onResume(resumed: () => void) {
  if (!isPhone()) return () => undefined
  const listener = await (await app()).App.addListener('appStateChange', ({ isActive }) => isActive && resumed())
  return () => listener.remove()
}

/** A short knock in the hand: light for a step, medium for something done. A browser gives none. */
export async function vibrate(strength: 'light' | 'medium') {
  if (!isPhone()) return
  const { Haptics, ImpactStyle } = await import('@capacitor/haptics')
  await Haptics.impact({ style: strength === 'light' ? ImpactStyle.Light : ImpactStyle.Medium })
}

/** The installed version's text, such as "13.20"; undefined on the web. */
export async function installedVersion() {
  return isPhone() ? (await (await app()).App.getInfo()).version : undefined
}

/** Opens an outside address: in the phone's in-app browser, or in a new window. Mail addresses and telephone numbers open the device's own program; nothing else opens. */
export async function openOutside(url: string) {
  if (/^(mailto|tel):/i.test(url)) return location.assign(url)
  if (!/^https?:\/\//i.test(url)) return
  if (isPhone()) await (await import('@capacitor/browser')).Browser.open({ url })
  else window.open(url, '_blank', 'noopener')
}

/** A picture from the camera or the phone's library as a data URL; undefined when the user refuses or cancels. */
export async function takePicture(): Promise<string | undefined> {
  const { Camera, CameraResultType } = await import('@capacitor/camera')
  let { photos } = await Camera.checkPermissions()
  if (photos.startsWith('prompt')) photos = (await Camera.requestPermissions({ permissions: ['photos'] })).photos
  // "limited": the user has chosen which pictures may be seen.
  if (photos !== 'granted' && photos !== 'limited') return
  const options = {
    quality: 80, width: 1024, height: 1024, resultType: CameraResultType.DataUrl,
    promptLabelHeader: t('postaviSliku'), promptLabelPhoto: t('odaberiIzGalerije'), promptLabelPicture: t('snimiFotografiju'), promptLabelCancel: t('odustani'),
  }
  return Camera.getPhoto(options).then(photo => photo.dataUrl, () => undefined)
}

/** The phone's position; the first time the system asks the user. Fails when it can't be had. */
export async function phonePosition() {
  const { Geolocation } = await import('@capacitor/geolocation')
  await Geolocation.requestPermissions()
  return (await Geolocation.getCurrentPosition()).coords
}

export interface PushMessage {
  body?: string
  /** What the sender added; "url" is where a tap leads. */
  data?: { url?: string }
}

interface PushEvents {
  received: (message: PushMessage) => void
  registered: (token: string) => void
  refused: () => void
  tapped: (message: PushMessage) => void
}

export async function listenToPush({ received, registered, refused, tapped }: PushEvents) {
  const { PushNotifications } = await push()
  await PushNotifications.addListener('pushNotificationReceived', received)
  await PushNotifications.addListener('registration', ({ value }) => registered(value))
  await PushNotifications.addListener('registrationError', refused)
  await PushNotifications.addListener('pushNotificationActionPerformed', ({ notification }) => tapped(notification))
  if (platform() !== 'android') return
  await PushNotifications.createChannel({
    id: 'velmora', name: 'Velmora', importance: 5, visibility: 1, sound: 'ball', lights: true, vibration: true,
  })
}

/** Whether the user lets notifications through, without asking. */
export const pushAllowed = async () => (await (await push()).PushNotifications.checkPermissions()).receive === 'granted'

/** Whether the user has not been asked yet. */
export const pushUndecided = async () => (await (await push()).PushNotifications.checkPermissions()).receive.startsWith('prompt')

export const askForPush = async () => (await (await push()).PushNotifications.requestPermissions()).receive === 'granted'

/** The token arrives at the "registered" listener. */
export const registerForPush = async () => (await push()).PushNotifications.register()

/** Empties the phone's list of the application's notifications. */
export async function removeDelivered() {
  if (isPhone()) await (await push()).PushNotifications.removeAllDeliveredNotifications()
}
