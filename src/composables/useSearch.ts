import { onScopeDispose, ref, watch, type Ref } from 'vue'

const pause = 500

/** What the user types, and the `term` to search for: it follows after a pause, at once when emptied. Pages hand over a text of `useHistoryState`. */
export function useSearch(text: Ref<string> = ref('')) {
  const term = ref(text.value)
  let timer: ReturnType<typeof setTimeout> | undefined

  watch(text, typed => {
    clearTimeout(timer)
    if (typed) timer = setTimeout(() => (term.value = typed), pause)
    else term.value = ''
  })
  onScopeDispose(() => clearTimeout(timer))
  return { text, term }
}
