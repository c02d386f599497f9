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

export type Step = (app: App) => void | Promise<void>

/** The start-up, in its order: each step may rely on those before it, and is waited for. */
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
]
