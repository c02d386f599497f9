/*
 * Times how long Vue Router takes to build the localized route table, and then to resolve one
 * address, at a fixed table size.
 */
import { createMemoryHistory, createRouter } from 'vue-router'
import { pageAt, pages } from '@/router/pages'
import { localizedRoutes } from '@/router/table'

const pageCount = 157

/** Measures the route table with 157 pages. If the application has fewer, adds invented ones. */
export default () => {
  const load = () => Promise.resolve({ default: {} })
  // Spreads the invented pages over 12 folders: i = 13 gives `missing1/[id]/part13.vue`. Resolving
  // an address doesn't call their loader.
  const missing = Array.from({ length: Math.max(0, pageCount - pages.length) }, (_, i) => pageAt(`../pages/missing${i % 12}/[id]/part${i}.vue`, load))
  const start = performance.now()
  const router = createRouter({ history: createMemoryHistory(), routes: localizedRoutes([...pages, ...missing]) })
  const built = performance.now()
  router.resolve('/de/courts/12/2024-05-01')
  return { 'route table of 157 pages': built - start, 'first address resolved': performance.now() - built }
}
