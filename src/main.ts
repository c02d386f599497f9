import { createApp } from 'vue'
import { createPinia } from 'pinia'
import RootView from '@/app/RootView.vue'
import { steps } from '@/plugins'
import { router } from '@/router'
import '@/styles/index.scss'

const app = createApp(RootView)
app.use(createPinia())
for (const step of steps) await step(app)
app.use(router)
// A first page that fails still mounts: the root view then shows the error page.
await router.isReady().catch(() => undefined)
app.mount('#__velmora')
