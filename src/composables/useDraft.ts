import { reactive, shallowRef, watch } from 'vue'
import { guardLeaving } from './confirmAction'
import { useRecord } from './useRecord'

/** Asks before typed input is lost: while `draft` differs from how it stood when the answered function was last called. */
export function guardDraft(draft: () => unknown) {
  const now = () => JSON.stringify(draft())
  let kept = now()
  guardLeaving(() => now() !== kept)
  return () => void (kept = now())
}

/**
 * A stored record to change. `draft` is there once the record is, and a reload takes no typed text away;
 * call `keep` when the draft is saved, so that the page can be left.
 */
export function useDraft<T extends object>(find: () => Promise<T>) {
  const loaded = useRecord(() => 'record', find)
  const draft = shallowRef<T>()
  const keep = guardDraft(() => draft.value)

  watch(() => loaded.record, record => {
    if (!record || draft.value) return
    draft.value = reactive(record) as T
    keep()
  })

  return { loaded, draft, keep }
}
