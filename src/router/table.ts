import type { RouteRecordRaw } from 'vue-router'
import { localeCodes } from '@/app/i18n'
import type { PageRoute } from './pages'

const otherLocales = localeCodes.filter(code => code !== 'hr').join('|')

/**
 * One entry a page serves its addresses in all nine locales: Croatian ones have no prefix, the others
 * "/<code>". Nine entries a page would cost a phone much of its first second.
 */
export const tableOf = (pages: PageRoute[]): RouteRecordRaw[] => [
  ...pages.map(page => ({
    path: `/:locale(${otherLocales})?${page.path.replace(/\/$/, '')}`,
    name: page.name,
    component: page.load,
  })),
  { path: '/:unknown(.*)*', name: 'unknown', component: () => import('@/layouts/UnknownPage.vue') },
]
