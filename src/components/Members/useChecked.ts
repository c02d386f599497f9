import { shallowRef } from 'vue'

/** Records that are checked in a list, and stay so while the list shows others. `changed` gets them all. */
export function useChecked<T extends { id: number }>(atStart: T[], changed: (all: T[]) => void) {
  const checked = shallowRef([...atStart])
  const isChecked = (record: T) => checked.value.some(({ id }) => id === record.id)

  function toggle(record: T) {
    checked.value = isChecked(record) ? checked.value.filter(({ id }) => id !== record.id) : [...checked.value, record]
    changed(checked.value)
  }

  return { checked, isChecked, toggle }
}
