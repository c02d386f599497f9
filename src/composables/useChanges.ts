import { computed, ref } from 'vue'
import { toast } from './toast'
import type { RecordState } from './useRecord'
import { useSave } from './useSave'

/** Changes to a record, one at a time; each shows once it is stored. */
export function useChanges(record: Pick<RecordState<unknown>, 'reload'>) {
  const { save } = useSave()
  /** The change under way, for its button. */
  const running = ref('')

  async function change(name: string, work: () => Promise<unknown>, done: string, failure?: Parameters<typeof save>[1]) {
    if (running.value) return false
    running.value = name
    const isDone = await save(work, failure)
    // A refusal may come from what somebody else has changed meanwhile.
    await record.reload()
    running.value = ''
    if (isDone) toast.success(done)
    return isDone
  }

  return { busy: computed(() => running.value !== ''), running, change }
}
