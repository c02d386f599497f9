import { initializeApp } from 'firebase/app'
import { getMessaging, getToken, isSupported, onMessage } from 'firebase/messaging'
import { settings } from './settings'

let messaging: ReturnType<typeof getMessaging> | undefined

/** The browser's push service; nothing where the browser or this deployment has none. */
async function service() {
  if (!settings.push.projectId || !await isSupported()) return
  return (messaging ??= getMessaging(initializeApp(settings.push)))
}

/** This browser's token; asks the user for permission when that is still open. */
export async function pushToken() {
  const here = await service()
  return here && getToken(here, { vapidKey: settings.pushPublicKey })
}

export async function onForegroundMessage(received: (body?: string) => void) {
  const here = await service()
  if (here) onMessage(here, message => received(message.notification?.body))
}
