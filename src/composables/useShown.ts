import { onScopeDispose } from 'vue'

/** Tells whether the screen that asks still stands: an answer may come after its user has gone on. */
export function useShown() {
  let isShown = true
  onScopeDispose(() => (isShown = false))
  return () => isShown
}
