import { createApp } from 'vue'
import { createPinia } from 'pinia'
import { componentFailed } from '@/composables/failure'
import { hideSplash } from '@/app/phone'
import RootView from '@/layouts/RootView.vue'
import { steps } from '@/plugins'
import { router } from '@/router'
import '@/styles/index.scss'

/** Callbacks of other scripts, such as those of a phone build. They receive the root view after the start. */
const waiting = window.onVelmoraReadyCbs ??= []
window.onVelmoraReady = callback => void waiting.push(callback)

// A function, not top-level code: pages import from this file's chunk, and would wait for a top-level `await`.
async function start() {
  const app = createApp(RootView)
  app.config.errorHandler = componentFailed
  app.use(createPinia())
  for (const step of steps) await step(app)
  app.use(router)
  // If the first page fails, the root view shows the error page.
  await router.isReady().catch(() => undefined)
  const root = app.mount('#__velmora')
  app.config.globalProperties.$velmora = window.$velmora = root
  for (const callback of waiting) callback(root)
  window._onVelmoraLoaded?.(root)
  await hideSplash()
}

start()
