/*
 * Links that scroll into view pass from a page scan to an intersection observer and then, in idle
 * time, to the loader of their route. Scanning starts after the first page has loaded and repeats
 * when elements change.
 */
import { mayPrefetch, whenIdle } from '@/router/prefetch'
import { firstPageLoaded } from '@/router/firstPage'
import { router } from '@/router'
import type { Step } from '.'

/**
 * Keyed by loader, so links that differ only in parameters share one load. A failed one is
 * removed, so that another link can retry it.
 */
const fetched = new Set<unknown>()

function fetchPage(link: HTMLAnchorElement) {
  const [route] = router.resolve(link.pathname).matched
  const load = route?.components?.default
  if (route?.name === 'unknown' || typeof load !== 'function' || fetched.has(load) || !mayPrefetch()) return
  fetched.add(load)
  Promise.resolve((load as () => unknown)()).catch(() => fetched.delete(load))
}

/** Loads the code of all pages that have a visible link, so that they open immediately. */
export const prefetchPages: Step = () => {
  const seen = new WeakSet<Element>()
  const visible = new IntersectionObserver(entries => {
    const links = entries.filter(entry => entry.isIntersecting).map(entry => entry.target as HTMLAnchorElement)
    links.forEach(link => visible.unobserve(link))
    if (links.length) whenIdle(() => links.forEach(fetchPage))
  })
  let isScheduled = false
  const observeLinks = () => {
    isScheduled = false
    for (const link of document.querySelectorAll('a[href^="/"]')) {
      if (seen.has(link)) continue
      seen.add(link)
      visible.observe(link)
    }
  }
  // Many changes before the next idle moment lead to a single scan.
  const schedule = () => {
    if (!isScheduled) whenIdle(observeLinks)
    isScheduled = true
  }
  firstPageLoaded().then(() => {
    schedule()
    new MutationObserver(schedule).observe(document.body, { childList: true, subtree: true })
  })
}
