import { ref } from 'vue'
import type { RecordState } from './useRecord'
import { useSave, type SaveOptions } from './useSave'

/** Saves changes to a loaded record or list, one at a time, and reloads it after each. */
export function useChanges({ reload }: Pick<RecordState<unknown>, 'reload'>) {
  const { busy, save } = useSave()
  /** The name of the pending change. Its button shows that it is busy. */
  const running = ref('')

  async function change(name: string, work: () => Promise<unknown>, options: SaveOptions) {
    if (busy.value) return false
    running.value = name
    // Also reloads after a failure: a colleague's change may have caused it.
    const isDone = await save(work, { reload, ...options })
    running.value = ''
    return isDone
  }

  return { busy, running, change }
}
