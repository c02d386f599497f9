import { firstPageShown } from '@/router/firstPage'
import { isPhone } from '@/app/phone'
import type { Step } from '.'

const isFile = ({ initiatorType }: PerformanceResourceTiming) => !['fetch', 'xmlhttprequest', 'beacon'].includes(initiatorType)

/** Sends the worker the addresses of files that were loaded before it was active, so that it stores them. */
async function storeFirstVisit() {
  const { active } = await navigator.serviceWorker.ready
  new PerformanceObserver(loaded => {
    const files = (loaded.getEntries() as PerformanceResourceTiming[]).filter(isFile)
    active?.postMessage(files.map(({ name }) => name))
  }).observe({ type: 'resource', buffered: true })
}

async function start() {
  await firstPageShown()
  const isFirstVisit = !navigator.serviceWorker.controller
  await navigator.serviceWorker.register('/sw.js')
  if (isFirstVisit) await storeFirstVisit()
}

/** Registers the worker that lets the application open without a network. Phone builds contain all files already. */
export const offline: Step = () => {
  if (import.meta.env.PROD && !isPhone()) start().catch(() => undefined)
}
