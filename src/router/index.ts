import { createRouter, createWebHistory, type RouteLocationNormalizedLoaded } from 'vue-router'
import { pages } from './pages'
import { scrollTarget } from './scroll'
import { tableOf } from './table'

export const router = createRouter({
  history: createWebHistory('/'),
  routes: tableOf(pages),
  scrollBehavior: scrollTarget,
})

/** Whether a page answers a Croatian path. Menus name all that a club offers and show what there is. No record has the id 0. */
export const pageExists = (path: string) => !/\/0(\/|$)/.test(path) && router.resolve(path).name !== 'unknown'

/** The page's name, such as "cup-id-edit"; nothing for an address that no page answers. */
export const baseName = (route: RouteLocationNormalizedLoaded = router.currentRoute.value) =>
  route.name === 'unknown' ? undefined : (route.name as string | undefined)
