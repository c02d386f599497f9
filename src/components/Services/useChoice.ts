import { shallowRef } from 'vue'

/** Selects one record of a list. `onChange` receives the record, or an empty object after it was deselected. */
export function useChoice<T extends { id: number }>(onChange: (chosen: Partial<T>) => void) {
  const chosen = shallowRef<number>()

  function choose(record?: T) {
    chosen.value = record?.id
    onChange(record ?? {})
  }

  function toggle(record: T) {
    choose(record.id === chosen.value ? undefined : record)
  }

  function deselect(record: T) {
    if (record.id === chosen.value) choose()
  }

  return { chosen, choose, toggle, deselect }
}
