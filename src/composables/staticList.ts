import type { List } from './useList'

const nothing = () => Promise.resolve()

/** Records that the screen already holds, for everything that shows a list. */
export const staticList = <T>(items: T[]): List<T> => ({
  items,
  meta: { total: items.length, last_page: 1 },
  loading: false,
  failed: false,
  notLoaded: false,
  complete: true,
  more: nothing,
  reload: nothing,
  refresh: () => Promise.resolve(true),
})
