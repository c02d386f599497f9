import type { CapacitorGlobal } from '@capacitor/core'

// The phone application's web view brings the bridge along. A browser has none, and none of the plug-ins is loaded there.
type Platform = 'web' | 'ios' | 'android'

const bridge = () => (window as { Capacitor?: Partial<CapacitorGlobal> }).Capacitor

export const platform = () => (bridge()?.getPlatform?.() ?? 'web') as Platform
export const isPhone = () => platform() !== 'web'

const app = async () => (await import('@capacitor/app')).App

export async function hideSplash() {
  if (isPhone()) await (await import('@capacitor/splash-screen')).SplashScreen.hide()
}

/** Above this the system's text zoom breaks the layout of the denser screens. */
const largestTextZoom = 1.1

export async function limitTextZoom() {
  if (!isPhone()) return
  const { TextZoom } = await import('@capacitor/text-zoom')
  if ((await TextZoom.get()).value > largestTextZoom) await TextZoom.set({ value: largestTextZoom })
}

/** Android's back button; answers how to stop listening. */
export async function onBackButton(pressed: () => void) {
  const listener = await (await app()).addListener('backButton', pressed)
  return () => listener.remove()
}

export const exitApplication = async () => (await app()).exitApp()

export async function onOpenedLink(opened: (url: string) => void) {
  if (isPhone()) await (await app()).addListener('appUrlOpen', ({ url }) => opened(url))
}

/** The installed version's text, such as "13.20"; undefined on the web. */
export async function installedVersion() {
  return isPhone() ? (await (await app()).getInfo()).version : undefined
}

/** Opens an outside address: in the phone's in-app browser, or in a new window. Only the web's own addresses open at all. */
export async function openOutside(url: string) {
  if (!/^https?:\/\//i.test(url)) return
  if (isPhone()) await (await import('@capacitor/browser')).Browser.open({ url })
  else window.open(url, '_blank', 'noopener')
}
