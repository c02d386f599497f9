import { firstPageLoaded } from './firstPage'

interface Connection {
  saveData?: boolean
  effectiveType?: string
}

/** Whether code may be fetched that is perhaps never needed. */
export function mayPrefetch() {
  const { saveData, effectiveType } = (navigator as { connection?: Connection }).connection ?? {}
  return navigator.onLine && !saveData && !effectiveType?.includes('2g')
}

export const whenIdle = (work: () => void) => ('requestIdleCallback' in window ? requestIdleCallback(work, { timeout: 2000 }) : setTimeout(work, 200))

/** Fetches code that is soon wanted, once the first page stands with its answers. */
export async function prefetch(load: () => Promise<unknown>) {
  await firstPageLoaded()
  whenIdle(() => mayPrefetch() && load().catch(() => undefined))
}
