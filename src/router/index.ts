import { createRouter, createWebHistory, type RouteLocationNormalizedLoaded } from 'vue-router'
import { localeCodes } from '@/app/i18n'
import { pages } from './pages'
import { scrollTarget } from './scroll'

const otherLocales = localeCodes.filter(code => code !== 'hr').join('|')

/**
 * One entry a page serves its addresses in all nine locales: Croatian ones have no prefix, the others
 * "/<code>". Nine entries a page would cost the phone's first second.
 */
export const router = createRouter({
  history: createWebHistory('/'),
  routes: [
    ...pages.map(page => ({
      path: `/:locale(${otherLocales})?${page.path.replace(/\/$/, '')}`,
      name: page.name,
      component: page.load,
    })),
    { path: '/:unknown(.*)*', name: 'unknown', component: () => import('@/app/UnknownPage.vue') },
  ],
  scrollBehavior: scrollTarget,
})

/** The page's name, or nothing for an address that no page answers. */
export const baseName = (route: RouteLocationNormalizedLoaded = router.currentRoute.value) =>
  route.name === 'unknown' ? undefined : (route.name as string | undefined)
