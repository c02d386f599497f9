import { getAnalytics, isSupported } from 'firebase/analytics'
import { initializeApp } from 'firebase/app'
import { settings } from './settings'

/** Counts this visit with the push service's analytics. */
export async function countVisits() {
  if (await isSupported()) getAnalytics(initializeApp(settings.push))
}
