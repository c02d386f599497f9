import { onScopeDispose } from 'vue'

/** Returns a function: true while the calling component exists. For responses that arrive after the user has left. */
export function useShown() {
  let isShown = true
  onScopeDispose(() => (isShown = false))
  return () => isShown
}
