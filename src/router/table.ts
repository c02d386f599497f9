import type { RouteRecordRaw } from 'vue-router'
import { localeCodes } from '@/app/i18n'
import type { PageRoute } from './pages'

const otherLocales = localeCodes.filter(code => code !== 'hr').join('|')

/**
 * Makes one route per page for all nine languages: Croatian addresses have no prefix, the others "/<code>". Nine routes
 * per page would slow down the start on phones.
 */
export const localizedRoutes = (pages: PageRoute[]): RouteRecordRaw[] => [
  ...pages.map(page => ({
    path: `/:locale(${otherLocales})?${page.path.replace(/\/$/, '')}`,
    name: page.name,
    component: page.load,
  })),
  { path: '/:unknown(.*)*', name: 'unknown', component: () => import('@/layouts/UnknownPage.vue') },
]
