import { initializeApp } from 'firebase/app'
import { getMessaging } from 'firebase/messaging/sw'
import { settings } from '@/app/settings'

declare const self: ServiceWorkerGlobalScope

self.addEventListener('notificationclick', event => {
  const { action, notification } = event
  notification.close()
  const url: string | undefined = notification.data?.FCM_MSG?.data?.url
  if (action !== 'open' || !url) return
  const { href, protocol } = new URL(url, self.location.origin)
  if (/^https?:$/.test(protocol)) event.waitUntil(self.clients.openWindow(href))
})

// Lets Firebase show push messages while no page of the application is visible.
getMessaging(initializeApp(settings.push))
