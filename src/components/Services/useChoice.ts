import { shallowRef } from 'vue'
import { screenChanged } from '@/app/taps'

/** One record of a list, or none: another tap takes the choice back. `tell` hears what is chosen, an empty record for nothing. */
export function useChoice<T extends { id: number }>(tell: (chosen: Partial<T>) => void) {
  const chosen = shallowRef<number>()

  function choose(record?: T) {
    chosen.value = record?.id
    tell(record ?? {})
  }

  function pick(record: T) {
    choose(record.id === chosen.value ? undefined : record)
    // The second half of a double tap would take it back.
    screenChanged()
  }

  return { chosen, choose, pick, drop: (record: T) => record.id === chosen.value && choose() }
}
