import { createRouter, createWebHistory, type RouteLocationNormalizedLoaded } from 'vue-router'
import './beforePopstate'
import { pages } from './pages'
import { scrollTarget } from './scroll'
import { localizedRoutes } from './table'

export const router = createRouter({
  history: createWebHistory('/'),
  routes: localizedRoutes(pages),
  scrollBehavior: scrollTarget,
})

/** Whether there is a page for a Croatian path. Menus hide links without a page. No record has the id 0. */
export const pageExists = (path: string) => !/\/0(\/|$)/.test(path) && router.resolve(path).name !== 'unknown'

/** The page's name, such as "cup-id-edit"; undefined for unknown addresses. */
export const baseName = (route: RouteLocationNormalizedLoaded = router.currentRoute.value) =>
  route.name === 'unknown' ? undefined : (route.name as string | undefined)
