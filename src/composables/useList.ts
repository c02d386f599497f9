import { onScopeDispose, shallowReactive, watch, type ShallowReactive } from 'vue'
import { onWake } from './onWake'
import { retryOnline } from './useOnline'
import { failureStatus, isTemporary } from '@/app/http'
import type { BaseModel } from '@/models/BaseModel'
import type { ListMeta, Query } from '@/models/query'
import { useClubStore } from '@/store/club'

export interface List<T> {
  items: T[]
  meta: ListMeta
  loading: boolean
  /** The last request failed. `more` repeats it. */
  failed: boolean
  /** Nothing has loaded yet, also after a new filter. */
  notLoaded: boolean
  /** The last page has loaded. */
  complete: boolean
  /** Loads the next page. */
  more: () => Promise<void>
  /** Loads the first page again. The shown rows stay until it arrives. */
  reload: () => Promise<void>
  /**
   * Loads all shown pages again, such as after a change of one record. The user keeps their position in a long list.
   * Changes nothing until the back end responds. Returns whether it has.
   */
  refresh: () => Promise<boolean>
}

/** Removes duplicates: a new row moves others to the next page, which then contains them again. Some rows have no id. */
const unique = <T extends BaseModel>(rows: T[]) => [...new Map(rows.map(row => [row.id ?? row, row])).values()]

/**
 * Loads a list page by page. Starts again, empty, when the query or the club changes. `AppList` loads the next page
 * near the end of the list. Refreshes silently when the user comes back. Drops responses to older requests.
 */
export function useList<T extends BaseModel>(getQuery: () => Query<T> | undefined): ShallowReactive<List<T>> {
  const club = useClubStore()
  /** The page that `more` loads. */
  let nextPage = 1
  let lastRequest = 0
  let refreshing: Promise<boolean> | undefined

  async function load(page: number) {
    const query = getQuery()
    if (!query) return
    const request = ++lastRequest
    nextPage = page
    list.loading = true
    list.failed = false
    // On a first visit the club isn't known yet. As soon as it is, the query changes and another request starts.
    if (/\[club]=0(&|$)/.test(query.url())) await club.getId()
    if (request !== lastRequest) return
    try {
      const { data, meta } = await query.page(page).get()
      if (request !== lastRequest) return
      nextPage = page + 1
      list.items = unique(page === 1 ? data : [...list.items, ...data])
      list.meta = meta
      list.notLoaded = false
      list.complete = page >= meta.last_page
    } catch {
      if (request !== lastRequest) return
      list.failed = true
    }
    list.loading = false
  }

  async function loadShown() {
    const queries = Array.from({ length: nextPage - 1 }, (_, i) => getQuery()?.page(i + 1))
    if (!queries[0]) return true
    const request = ++lastRequest
    // After a failure, a boolean instead of the pages: whether the back end has responded.
    const pages = await Promise.all(queries.map(query => query!.get())).catch(error => !isTemporary(failureStatus(error)))
    if (request !== lastRequest) return true
    list.loading = false
    if (!Array.isArray(pages)) return pages
    list.items = unique(pages.flatMap(({ data }) => data))
    list.meta = pages.at(-1)!.meta
    list.complete = nextPage > list.meta.last_page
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
      // Waits for the refresh, since the response to the older of two requests is dropped.
      if (refreshing) await refreshing
      if (!list.loading && (list.failed || !list.complete)) await load(nextPage)
    },
    reload: () => load(1),
    refresh: () => (refreshing = loadShown().finally(() => (refreshing = undefined))),
  })

  watch([() => getQuery()?.url(), () => club.id], ([url], [urlBefore, clubBefore]) => {
    // On a first visit, the club's id arrives after this request. The rows belong to that club already.
    if (url === urlBefore && !clubBefore) return
    Object.assign(list, { items: [], notLoaded: true, complete: false })
    if (url !== undefined) load(1)
  }, { immediate: true })
  retryOnline(() => list.failed && list.more())
  onWake(async () => {
    if (!list.notLoaded) return list.refresh()
    await list.more()
    return true
  })
  onScopeDispose(() => ++lastRequest)
  return list
}
