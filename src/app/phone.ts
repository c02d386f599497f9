import type { CapacitorGlobal } from '@capacitor/core'
import { t } from './i18n'

// The phone application's web view provides the bridge. Browsers have none, and don't load the plug-ins.
type Platform = 'web' | 'ios' | 'android'

const bridge = () => (window as { Capacitor?: Partial<CapacitorGlobal> }).Capacitor

export const platform = () => (bridge()?.getPlatform?.() ?? 'web') as Platform
export const isPhone = () => platform() !== 'web'

// Return the module, not the plug-in. A plug-in has a method for every name, also "then", so `await` would never end.
const app = () => import('@capacitor/app')
const push = () => import('@capacitor/push-notifications')

export async function hideSplash() {
  if (isPhone()) await (await import('@capacitor/splash-screen')).SplashScreen.hide()
}

/** Limits the system's text zoom. Above 1.1 it breaks the layout of dense screens. */
export async function limitTextZoom(largest = 1.1) {
  if (!isPhone()) return
  const { TextZoom } = await import('@capacitor/text-zoom')
  if ((await TextZoom.get()).value > largest) await TextZoom.set({ value: largest })
}

/** Listens to Android's back button. Returns a function that stops listening. */
export async function onBackButton(pressed: () => void) {
  const listener = await (await app()).App.addListener('backButton', pressed)
  return () => listener.remove()
}

export const exitApplication = async () => (await app()).App.exitApp()

export async function onOpenedLink(opened: (url: string) => void) {
  if (isPhone()) await (await app()).App.addListener('appUrlOpen', ({ url }) => opened(url))
}

/**
 * Calls back when the user returns to the phone application, never on the web. Returns a function that stops listening.
 */
export async function onResume(resumed: () => void) {
  if (!isPhone()) return () => undefined
  const listener = await (await app()).App.addListener('appStateChange', ({ isActive }) => isActive && resumed())
  return () => listener.remove()
}

/** Vibrates briefly: "light" for a step, "medium" for a finished action. Does nothing on the web. */
export async function vibrate(strength: 'light' | 'medium') {
  if (!isPhone()) return
  const { Haptics, ImpactStyle } = await import('@capacitor/haptics')
  await Haptics.impact({ style: strength === 'light' ? ImpactStyle.Light : ImpactStyle.Medium })
}

/** The installed version, such as "13.20"; undefined on the web. */
export async function installedVersion() {
  return isPhone() ? (await (await app()).App.getInfo()).version : undefined
}

/**
 * Opens an external address in the phone's in-app browser or in a new window. Mail addresses and phone numbers open the
 * device's own application. Ignores all other protocols.
 */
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
  // "limited": the user has allowed access to some pictures.
  if (photos !== 'granted' && photos !== 'limited') return
  const options = {
    quality: 80, width: 1024, height: 1024, resultType: CameraResultType.DataUrl,
    promptLabelHeader: t('postaviSliku'), promptLabelPhoto: t('odaberiIzGalerije'), promptLabelPicture: t('snimiFotografiju'), promptLabelCancel: t('odustani'),
  }
  return Camera.getPhoto(options).then(photo => photo.dataUrl, () => undefined)
}

/** The phone's position. Asks for permission the first time. Fails if the user refuses or there is no position. */
export async function phonePosition() {
  const { Geolocation } = await import('@capacitor/geolocation')
  await Geolocation.requestPermissions()
  return (await Geolocation.getCurrentPosition()).coords
}

export interface PushMessage {
  body?: string
  /** A tap on the notification opens `url`. */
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

/** Whether the user has allowed notifications. Doesn't ask them. */
export const pushAllowed = async () => (await (await push()).PushNotifications.checkPermissions()).receive === 'granted'

/** Whether the user has not been asked yet. */
export const pushUndecided = async () => (await (await push()).PushNotifications.checkPermissions()).receive.startsWith('prompt')

export const askForPush = async () => (await (await push()).PushNotifications.requestPermissions()).receive === 'granted'

/** Registers the phone for push messages. The token arrives at the `registered` listener. */
export const registerForPush = async () => (await push()).PushNotifications.register()

export const unregisterFromPush = async () => (await push()).PushNotifications.unregister()

/** Removes the application's notifications from the phone's notification list. */
export async function removeDelivered() {
  if (isPhone()) await (await push()).PushNotifications.removeAllDeliveredNotifications()
}
