import { firstPageLoaded } from './firstPage'

interface Connection {
  saveData?: boolean
  effectiveType?: string
}

/** Whether the connection is good enough to load code that may never be needed. */
export function mayPrefetch() {
  const { saveData, effectiveType } = (navigator as { connection?: Connection }).connection ?? {}
  return navigator.onLine && !saveData && !effectiveType?.includes('2g')
}

export const whenIdle = (work: () => void) => ('requestIdleCallback' in window ? requestIdleCallback(work, { timeout: 2000 }) : setTimeout(work, 200))

/** Loads code that will soon be needed, after the first page has loaded. */
export async function prefetch(load: () => Promise<unknown>) {
  await firstPageLoaded()
  whenIdle(() => mayPrefetch() && load().catch(() => undefined))
}
