import { computed, reactive, ref, shallowRef, watch } from 'vue'
import { guardLeaving } from './confirmAction'
import { useRecord } from './useRecord'

/** Asks before typed input is lost: while `draft` differs from how it stood when `keep` was last called. */
function watchDraft(draft: () => unknown) {
  const now = () => JSON.stringify(draft())
  const kept = ref(now())
  const isChanged = computed(() => now() !== kept.value)
  guardLeaving(() => isChanged.value)
  return { keep: () => void (kept.value = now()), isChanged }
}

/** The same for a new record; answers `keep`. */
export const guardDraft = (draft: () => unknown) => watchDraft(draft).keep

/**
 * A stored record to change. `draft` is there once the record is, and a reload takes no typed text away;
 * call `keep` when the draft is saved, so that the page can be left.
 */
export function useDraft<T extends object>(find: () => Promise<T>) {
  const loaded = useRecord(() => 'record', find)
  const draft = shallowRef<T>()
  const { keep, isChanged } = watchDraft(() => draft.value)

  watch(() => loaded.record, record => {
    if (!record || draft.value) return
    draft.value = reactive(record) as T
    keep()
  })

  return { loaded, draft, keep, isChanged }
}
