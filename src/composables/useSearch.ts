import { onScopeDispose, ref, watch, type Ref } from 'vue'

/** Milliseconds after the last key before the search starts. */
const delay = 500

/**
 * The `text` of a search field, and the `term` to search for, which follows when the user pauses. An empty text applies
 * at once. Pages pass a text from `useHistoryState`, so that the back button restores the search.
 *
 * The term has no spaces at its ends: phones add one after a suggested word.
 */
export function useSearch(text: Ref<string> = ref('')) {
  const term = ref(text.value.trim())
  let timer: ReturnType<typeof setTimeout> | undefined

  watch(text, typed => {
    clearTimeout(timer)
    const wanted = typed.trim()
    if (wanted) timer = setTimeout(() => (term.value = wanted), delay)
    else term.value = ''
  })
  onScopeDispose(() => clearTimeout(timer))
  return { text, term }
}
