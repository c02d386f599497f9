import { initializeApp } from 'firebase/app'
import { getMessaging, getToken, isSupported, onMessage } from 'firebase/messaging'
import { settings } from './settings'

let messaging: ReturnType<typeof getMessaging> | undefined

/** The browser's push service; undefined if the browser doesn't support it or the deployment has none. */
async function service() {
  if (!settings.push.projectId || !await isSupported()) return
  return (messaging ??= getMessaging(initializeApp(settings.push)))
}

/** This browser's push token. Asks the user for permission if they haven't decided yet. */
export async function pushToken() {
  const push = await service()
  return push && getToken(push, { vapidKey: settings.pushPublicKey })
}

export async function onForegroundMessage(received: (body?: string) => void) {
  const push = await service()
  if (push) onMessage(push, message => received(message.notification?.body))
}
