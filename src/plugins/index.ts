import type { App } from 'vue'
import { texts } from './texts'
import { requestHeaders } from './requestHeaders'
import { persistence } from './persistence'
import { signIn } from './signIn'
import { navigation } from './navigation'
import { realtime } from './realtime'
import { deepLinks } from './deepLinks'
import { push } from './push'
import { prefetchPages } from './prefetchPages'
import { offline } from './offline'
import { translation } from './translation'

export type Step = (app: App) => void | Promise<void>

/** The steps of the start-up, in order. Each step waits for the previous one, and can rely on it. */
export const steps: Step[] = [
  texts,
  requestHeaders,
  persistence,
  signIn,
  navigation,
  realtime,
  deepLinks,
  push,
  prefetchPages,
  offline,
  translation,
]
