import { onScopeDispose, shallowReactive, watch, type ShallowReactive } from 'vue'
import { onWake } from './onWake'
import { retryOnline } from './useOnline'
import { isRefusal } from '@/app/http'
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
  notLoaded: boolean
  /** The last page is there. */
  complete: boolean
  more: () => Promise<void>
  /** From the first page on; what is shown stays until it comes. */
  reload: () => Promise<void>
  /**
   * Loads all pages again that are shown, such as after a change of one record: the user keeps their position in a
   * long list. Changes nothing until the back end responds. Returns whether it has.
   */
  refresh: () => Promise<boolean>
}

/** What comes on top meanwhile pushes rows to the next page, which names them again. Figures have no ids. */
const once = <T extends BaseModel>(rows: T[]) => [...new Map(rows.map(row => [row.id ?? row, row])).values()]

/**
 * Holds a list. Loads the first page at once, and again whenever the query or the club changes; `AppList` asks for the
 * next page near the end of the list. A response to an older request is dropped. Refreshes silently when the user
 * comes back.
 */
export function useList<T extends BaseModel>(question: () => Query<T> | undefined): ShallowReactive<List<T>> {
  const club = useClubStore()
  let wanted = 1
  let current = 0
  let refreshing: Promise<boolean> | undefined

  async function load(page: number) {
    const query = question()
    if (!query) return
    const mine = ++current
    wanted = page
    list.loading = true
    list.failed = false
    // A first visit doesn't know its club yet: the question changes as soon as it does.
    if (/\[club]=0(&|$)/.test(query.url())) await club.getId()
    if (mine !== current) return
    try {
      const { data, meta } = await query.page(page).get()
      if (mine !== current) return
      wanted = page + 1
      list.items = once(page === 1 ? data : [...list.items, ...data])
      list.meta = meta
      list.notLoaded = false
      list.complete = page >= meta.last_page
    } catch {
      if (mine !== current) return
      list.failed = true
    }
    list.loading = false
  }

  /** Returns whether the back end has responded. */
  async function loadShown() {
    const queries = Array.from({ length: wanted - 1 }, (_, i) => question()?.page(i + 1))
    if (!queries[0]) return true
    const mine = ++current
    const pages = await Promise.all(queries.map(query => query!.get())).catch(isRefusal)
    if (mine !== current) return true
    list.loading = false
    if (!Array.isArray(pages)) return pages
    list.items = once(pages.flatMap(({ data }) => data))
    list.meta = pages.at(-1)!.meta
    list.complete = wanted > list.meta.last_page
    list.failed = false
    return true
  }

  const list: ShallowReactive<List<T>> = shallowReactive({
    items: [] as T[],
    meta: { total: 0, last_page: 1 },
    loading: false,
    failed: false,
    notLoaded: true,
    complete: false,
    more: async () => {
      // Its response would be dropped, or drop the refresh.
      if (refreshing) await refreshing
      if (!list.loading && (list.failed || !list.complete)) await load(wanted)
    },
    reload: () => load(1),
    refresh: () => (refreshing = loadShown().finally(() => (refreshing = undefined))),
  })

  watch([() => question()?.url(), () => club.id], ([url], [before, former]) => {
    // On a first visit the club has only become known.
    if (url === before && !former) return
    Object.assign(list, { items: [], notLoaded: true, complete: false })
    if (url !== undefined) load(1)
  }, { immediate: true })
  retryOnline(() => list.failed && list.more())
  onWake(async () => {
    if (!list.notLoaded) return list.refresh()
    await list.more()
    return true
  })
  onScopeDispose(() => ++current)
  return list
}
