import { createApp } from 'vue'
import { createPinia } from 'pinia'
import { componentFailed } from '@/app/failure'
import { hideSplash } from '@/app/phone'
import RootView from '@/app/RootView.vue'
import { steps } from '@/plugins'
import { router } from '@/router'
import '@/styles/index.scss'

// A function of its own: pages import from this file's chunk, and would wait for an await at its top level.
async function start() {
  const app = createApp(RootView)
  app.config.errorHandler = componentFailed
  app.use(createPinia())
  for (const step of steps) await step(app)
  app.use(router)
  // A first page that fails still mounts: the root view then shows the error page.
  await router.isReady().catch(() => undefined)
  app.mount('#__velmora')
  await hideSplash()
}

start()
