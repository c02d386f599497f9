import { shallowRef, toRaw, watch } from 'vue'

/**
 * A value that the back button restores, such as a page's tab or search text. It is stored in the page's history entry.
 * A new visit of the page begins with `initial`.
 */
export function useHistoryState<T>(name: string, initial: T) {
  const state = shallowRef<T>(history.state?.[name] ?? initial)
  watch(state, value => history.replaceState({ ...history.state, [name]: toRaw(value) }, ''))
  return state
}
