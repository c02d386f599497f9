import { networkIdle } from '@/app/http'
import { router } from '.'

/** Resolves when the first page is shown or has failed. Await it before less important requests: the page loads first. */
export async function firstPageShown() {
  await router.isReady().catch(() => undefined)
  await new Promise(done => setTimeout(done))
}

/** Resolves when the first page has also loaded its data. Await it before loading files that may never be needed. */
export const firstPageLoaded = () => firstPageShown().then(networkIdle)
