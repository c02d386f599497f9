import { onScopeDispose, shallowReactive, watch, type ShallowReactive } from 'vue'
import { retryOnline } from './useOnline'
import type { BaseModel } from '@/models/BaseModel'
import type { ListMeta, Query } from '@/models/query'
import { useClubStore } from '@/store/club'

export interface List<T> {
  items: T[]
  meta: ListMeta
  /** A page is on its way. */
  loading: boolean
  /** The last page asked for did not come; `more` asks for it again. */
  failed: boolean
  /** No page has come yet: the list's place shows that it waits. */
  fresh: boolean
  /** The last page is there. */
  complete: boolean
  more: () => Promise<void>
  /** From the first page on; what is shown stays until it comes. */
  reload: () => Promise<void>
  /** All pages that are there, anew, for after a change of one record: nobody loses his place in a long list. */
  refresh: () => Promise<void>
}

/** What comes on top meanwhile pushes rows to the next page, which names them again. Figures have no ids. */
const once = <T extends BaseModel>(rows: T[]) => [...new Map(rows.map(row => [row.id ?? row, row])).values()]

/**
 * The one way to hold a list: it asks for its first page at once and again whenever the question
 * changes, and for the next when `AppList` comes near its end. An answer to an older question is dropped.
 */
export function useList<T extends BaseModel>(question: () => Query<T> | undefined): ShallowReactive<List<T>> {
  let wanted = 1
  let current = 0

  async function load(page: number) {
    const query = question()
    if (!query) return
    const mine = ++current
    wanted = page
    list.loading = true
    list.failed = false
    // A first visit doesn't know its club yet: the question changes as soon as it does.
    if (/\[club]=0(&|$)/.test(query.url())) await useClubStore().known()
    if (mine !== current) return
    try {
      const { data, meta } = await query.page(page).get()
      if (mine !== current) return
      wanted = page + 1
      list.items = once(page === 1 ? data : [...list.items, ...data])
      list.meta = meta
      list.fresh = false
      list.complete = page >= meta.last_page
    } catch {
      if (mine !== current) return
      list.failed = true
    }
    list.loading = false
  }

  async function refresh() {
    const queries = Array.from({ length: wanted - 1 }, (_, i) => question()?.page(i + 1))
    if (!queries[0]) return
    const mine = ++current
    list.loading = true
    const pages = await Promise.all(queries.map(query => query!.get())).catch(() => undefined)
    if (mine !== current) return
    list.loading = false
    if (!pages) return
    list.items = once(pages.flatMap(({ data }) => data))
    list.meta = pages.at(-1)!.meta
    list.complete = wanted > list.meta.last_page
  }

  const list: ShallowReactive<List<T>> = shallowReactive({
    items: [] as T[],
    meta: { total: 0, last_page: 1 },
    loading: false,
    failed: false,
    fresh: true,
    complete: false,
    more: async () => {
      if (!list.loading && (list.failed || !list.complete)) await load(wanted)
    },
    reload: () => load(1),
    refresh,
  })

  watch(() => question()?.url(), (url, before) => {
    if (before !== undefined) Object.assign(list, { items: [], fresh: true, complete: false })
    if (url !== undefined) load(1)
  }, { immediate: true })
  retryOnline(() => list.failed && list.more())
  onScopeDispose(() => ++current)
  return list
}
