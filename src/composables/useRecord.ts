import { onScopeDispose, shallowReactive, watch, type ShallowReactive } from 'vue'
import { onWake } from './onWake'
import { retryOnline } from './useOnline'
import { failureStatus, isTemporary } from '@/app/http'
import { useClubStore } from '@/store/club'

export interface RecordState<T> {
  /** The loaded record. Stays while it reloads; undefined after a 404. */
  record: T | undefined
  loading: boolean
  /** The last request failed. */
  failed: boolean
  /** The HTTP status of the failure, such as 403; undefined without a response. */
  status?: number
  reload: () => Promise<void>
  /** Sets a newer record from another source. The response to a pending request is older, and dropped. */
  replace: (record: T) => void
}

/**
 * Loads one record by its key; an undefined key loads nothing. When the key or the club changes, starts empty and loads
 * again. Refreshes silently when the user comes back. Drops responses to older requests.
 */
export function useRecord<K, T>(getKey: () => K | undefined, find: (key: K) => Promise<T>): ShallowReactive<RecordState<T>> {
  const club = useClubStore()
  let lastRequest = 0
  let reloaded = Promise.resolve()

  function fail(error: unknown) {
    Object.assign(state, { failed: true, status: failureStatus(error) })
    if (state.status === 404) state.record = undefined
  }

  async function load() {
    const key = getKey()
    const request = ++lastRequest
    Object.assign(state, { loading: key !== undefined, failed: false, status: undefined })
    if (key === undefined) return
    try {
      const record = await find(key)
      if (request === lastRequest) state.record = record
    } catch (error) {
      if (request === lastRequest) fail(error)
    }
    if (request === lastRequest) state.loading = false
  }

  const reload = () => (reloaded = load())

  /** Changes nothing on the screen until the back end responds. Returns whether it has. */
  async function refresh() {
    const key = getKey()
    if (key === undefined) return true
    const request = ++lastRequest
    try {
      const record = await find(key)
      if (request === lastRequest) Object.assign(state, { record, failed: false, status: undefined })
    } catch (error) {
      if (isTemporary(failureStatus(error))) return false
      if (request === lastRequest) fail(error)
    }
    return true
  }

  function replace(record: T) {
    ++lastRequest
    Object.assign(state, { record, loading: false, failed: false })
  }

  const state: ShallowReactive<RecordState<T>> = shallowReactive({ record: undefined, loading: false, failed: false, reload, replace })

  watch([getKey, () => club.id], ([key], [keyBefore, clubBefore]) => {
    // On a first visit, the club's id arrives after this request. The record belongs to that club already.
    if (key === keyBefore && !clubBefore) return
    state.record = undefined
    reload()
  }, { immediate: true })
  retryOnline(() => state.failed && reload())
  onWake(async () => {
    if (!state.loading) return refresh()
    // The record of a new day is already loading.
    await reloaded
    return !state.failed || !isTemporary(state.status)
  })
  onScopeDispose(() => ++lastRequest)
  return state
}
