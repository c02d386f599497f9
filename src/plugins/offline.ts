import { firstPage } from '@/app/firstPage'
import { isPhone } from '@/app/phone'
import type { Step } from '.'

/** The worker that keeps the application for times without a network. Phone builds bring their files along. */
export const offline: Step = () => {
  if (!import.meta.env.PROD || isPhone()) return
  firstPage().then(() => navigator.serviceWorker?.register('/sw.js')).catch(() => undefined)
}
