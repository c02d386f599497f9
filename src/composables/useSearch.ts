import { onScopeDispose, ref, watch, type Ref } from 'vue'

/** Milliseconds after the last key before the search starts. */
const delay = 500

/**
 * The `text` of a search field, and the `term` to search for, which follows when the user pauses. An empty text applies
 * at once. Pages pass a text from `useHistoryState`, so that the back button restores the search.
 */
export function useSearch(text: Ref<string> = ref('')) {
  const term = ref(text.value)
  let timer: ReturnType<typeof setTimeout> | undefined

  watch(text, typed => {
    clearTimeout(timer)
    if (typed) timer = setTimeout(() => (term.value = typed), delay)
    else term.value = ''
  })
  onScopeDispose(() => clearTimeout(timer))
  return { text, term }
}
