import { shallowRef, toRaw, watch } from 'vue'

/** A choice on a page, such as its tab: the way back finds it as it was left, another visit begins with `first`. */
export function useHistoryState<T>(name: string, first: T) {
  const choice = shallowRef<T>(history.state?.[name] ?? first)
  watch(choice, value => history.replaceState({ ...history.state, [name]: toRaw(value) }, ''))
  return choice
}
