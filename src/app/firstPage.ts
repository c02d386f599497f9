import { router } from '@/router'

/** Resolves when the first page stands, or has failed: what may wait starts then, and leaves the network to the page. */
export async function firstPage() {
  await router.isReady().catch(() => undefined)
  await new Promise(done => setTimeout(done))
}
