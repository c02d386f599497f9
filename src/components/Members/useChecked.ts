import { shallowRef } from 'vue'

/** Holds the checked records of a list, also while a search hides them. Calls `changed` with all of them. */
export function useChecked<T extends { id: number }>(atStart: T[], changed: (all: T[]) => void) {
  const checked = shallowRef([...atStart])
  const isChecked = (record: T) => checked.value.some(({ id }) => id === record.id)

  function toggle(record: T) {
    checked.value = isChecked(record) ? checked.value.filter(({ id }) => id !== record.id) : [...checked.value, record]
    changed(checked.value)
  }

  return { checked, isChecked, toggle }
}
