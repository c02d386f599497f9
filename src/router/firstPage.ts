import { networkIdle } from '@/app/http'
import { router } from '.'

/** Resolves when the first page stands, or has failed: what may wait starts then, and leaves the network to the page. */
export async function firstPageShown() {
  await router.isReady().catch(() => undefined)
  await new Promise(done => setTimeout(done))
}

/** Resolves when the first page has its answers too: files that are perhaps never needed leave a slow line to them. */
export const firstPageLoaded = () => firstPageShown().then(networkIdle)
