import { onScopeDispose, ref, watch } from 'vue'

const pause = 500

/** What the user types, and the `term` to search for: it follows after a pause, at once when emptied. */
export function useSearch() {
  const text = ref('')
  const term = ref('')
  let timer: ReturnType<typeof setTimeout> | undefined

  watch(text, typed => {
    clearTimeout(timer)
    if (typed) timer = setTimeout(() => (term.value = typed), pause)
    else term.value = ''
  })
  onScopeDispose(() => clearTimeout(timer))
  return { text, term }
}
