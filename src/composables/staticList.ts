import type { List } from './useList'

const nothing = () => Promise.resolve()

/** Makes a list of records that have already loaded, for components that expect the result of `useList`. */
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
