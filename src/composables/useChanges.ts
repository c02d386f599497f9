import { ref } from 'vue'
import type { RecordState } from './useRecord'
import { useSave, type SaveOptions } from './useSave'

/** Changes to a record or a list, one at a time; each shows once it is stored. */
export function useChanges({ reload }: Pick<RecordState<unknown>, 'reload'>) {
  const { busy, save } = useSave()
  /** The change under way, for its button. */
  const running = ref('')

  async function change(name: string, work: () => Promise<unknown>, options: SaveOptions) {
    if (busy.value) return false
    running.value = name
    // A refusal may come from what somebody else has changed meanwhile.
    const isDone = await save(work, { reload, ...options })
    running.value = ''
    return isDone
  }

  return { busy, running, change }
}
