import { onScopeDispose, shallowReactive, watch, type ShallowReactive } from 'vue'
import { onWake } from './onWake'
import { retryOnline } from './useOnline'
import { failureStatus, isRefusal } from '@/app/http'
import { useClubStore } from '@/store/club'

export interface RecordState<T> {
  /** What was loaded last; it stays while it is asked for again, unless it turns out to be gone. */
  record: T | undefined
  loading: boolean
  /** The last answer did not come. */
  failed: boolean
  /** What the back end answered instead, such as 403. */
  status?: number
  reload: () => Promise<void>
  /** Holds a newer record that came by another way; an answer still under way is older. */
  replace: (record: T) => void
}

/**
 * Holds one record, found by a key. Another key or club starts empty, and a response to an older request is dropped.
 * Refreshes silently when the user comes back.
 */
export function useRecord<K, T>(key: () => K | undefined, find: (key: K) => Promise<T>): ShallowReactive<RecordState<T>> {
  const club = useClubStore()
  let current = 0

  function fail(error: unknown) {
    Object.assign(state, { failed: true, status: failureStatus(error) })
    if (state.status === 404) state.record = undefined
  }

  async function reload() {
    const wanted = key()
    const mine = ++current
    Object.assign(state, { loading: wanted !== undefined, failed: false, status: undefined })
    if (wanted === undefined) return
    try {
      const record = await find(wanted)
      if (mine === current) state.record = record
    } catch (error) {
      if (mine === current) fail(error)
    }
    if (mine === current) state.loading = false
  }

  /** Changes nothing on the screen until the back end responds. Returns whether it has. */
  async function refresh() {
    const wanted = key()
    if (wanted === undefined) return true
    const mine = ++current
    try {
      const record = await find(wanted)
      if (mine === current) Object.assign(state, { record, failed: false, status: undefined })
    } catch (error) {
      if (!isRefusal(error)) return false
      if (mine === current) fail(error)
    }
    return true
  }

  function replace(record: T) {
    ++current
    Object.assign(state, { record, loading: false, failed: false })
  }

  const state: ShallowReactive<RecordState<T>> = shallowReactive({ record: undefined, loading: false, failed: false, reload, replace })

  watch([key, () => club.id], ([wanted], [before, former]) => {
    // On a first visit the club has only become known.
    if (wanted === before && !former) return
    state.record = undefined
    reload()
  }, { immediate: true })
  retryOnline(() => state.failed && reload())
  onWake(async () => state.loading || refresh())
  onScopeDispose(() => ++current)
  return state
}
