import { firstPageShown } from '@/router/firstPage'
import { isPhone } from '@/app/phone'
import type { Step } from '.'

const isFile = ({ initiatorType }: PerformanceResourceTiming) => !['fetch', 'xmlhttprequest', 'beacon'].includes(initiatorType)

/** The first visit loads its files before the worker stands, which is told what to keep. */
async function keepFirstVisit() {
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
  if (isFirstVisit) await keepFirstVisit()
}

/** The worker that keeps the application for times without a network. Phone builds bring their files along. */
export const offline: Step = () => {
  if (import.meta.env.PROD && !isPhone()) start().catch(() => undefined)
}
