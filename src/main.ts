import { createApp } from 'vue'
import { createPinia } from 'pinia'
import { componentFailed } from '@/composables/failure'
import { hideSplash } from '@/app/phone'
import RootView from '@/layouts/RootView.vue'
import { steps } from '@/plugins'
import { router } from '@/router'
import '@/styles/index.scss'

/** Scripts beside the application, such as those of a phone build, wait here for its root view. */
const waiting = window.onVelmoraReadyCbs ??= []
window.onVelmoraReady = callback => void waiting.push(callback)

// A function of its own: pages import from this file's chunk, and would wait for an await at its top level.
async function start() {
  const app = createApp(RootView)
  app.config.errorHandler = componentFailed
  app.use(createPinia())
  for (const step of steps) await step(app)
  app.use(router)
  // A first page that fails still mounts: the root view then shows the error page.
  await router.isReady().catch(() => undefined)
  const root = app.mount('#__velmora')
  app.config.globalProperties.$velmora = window.$velmora = root
  for (const callback of waiting) callback(root)
  window._onVelmoraLoaded?.(root)
  await hideSplash()
}

start()
