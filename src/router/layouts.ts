/*
 * Picks the layout by page name: the pages listed here have a special one, a page without an entry
 * gets 'default'.
 */
import type { RouteLocation } from 'vue-router'

export type LayoutName = 'default' | 'noBack' | 'noBackFull' | 'noTop'

const layouts: Record<string, LayoutName> = {
  courts: 'noBackFull',
  login: 'noTop',
  'login-club': 'noTop',
  'login-reset-token': 'noTop',
  'login-social-new': 'noTop',
  'result-id-display': 'noTop',
  'result-id-stream': 'noTop',
}

export const layoutOf = (route: Pick<RouteLocation, 'name'>): LayoutName => layouts[String(route.name)] ?? 'default'
