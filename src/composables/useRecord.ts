import { onScopeDispose, shallowReactive, watch, type ShallowReactive } from 'vue'
import { retryOnline } from './useOnline'
import { failureStatus } from '@/app/http'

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
  keep: (record: T) => void
}

/** Holds one record, found by a key. Another key starts empty, and an answer to an older question is dropped. */
export function useRecord<K, T>(key: () => K | undefined, find: (key: K) => Promise<T>): ShallowReactive<RecordState<T>> {
  let current = 0

  async function reload() {
    const wanted = key()
    const mine = ++current
    Object.assign(state, { loading: wanted !== undefined, failed: false, status: undefined })
    if (wanted === undefined) return
    try {
      const record = await find(wanted)
      if (mine === current) state.record = record
    } catch (error) {
      if (mine === current) Object.assign(state, { failed: true, status: failureStatus(error) })
      if (state.status === 404) state.record = undefined
    }
    if (mine === current) state.loading = false
  }

  function keep(record: T) {
    ++current
    Object.assign(state, { record, loading: false, failed: false })
  }

  const state: ShallowReactive<RecordState<T>> = shallowReactive({ record: undefined, loading: false, failed: false, reload, keep })

  watch(key, () => {
    state.record = undefined
    reload()
  }, { immediate: true })
  retryOnline(() => state.failed && reload())
  onScopeDispose(() => ++current)
  return state
}
