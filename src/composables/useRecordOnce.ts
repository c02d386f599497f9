import { computed, shallowRef } from 'vue'
import { toast } from './toast'
import { holdDialog } from './useDialog'
import { useSave } from './useSave'
import { useShown } from './useShown'
import { isRefusal } from '@/app/http'

type Records = () => Promise<{ id: number }[]>

/**
 * Records what must not be there twice, such as money: when no answer comes, the records that are there tell
 * whether this one is among them. While even they can't be had, `isOpen` holds, and `check`, or recording
 * again, asks them first.
 */
export function useRecordOnce(done: () => void, failed?: (error: unknown) => void) {
  const { busy, save } = useSave()
  const isShown = useShown()
  // Whoever left now would take it for cancelled, and record it again.
  holdDialog(() => busy.value)
  /** Asks whether the record that no answer came for is there. */
  const open = shallowRef<() => Promise<boolean>>()

  async function look() {
    const isThere = await open.value!().catch(() => undefined)
    if (isThere === undefined) {
      if (!isShown()) toast.danger('nemaOdgovoraProvjeriteToJePlaeno')
      return
    }
    open.value = undefined
    if (!isThere) throw new Error('Nothing was recorded')
    done()
  }

  /**
   * `alike`: the records that this one would be among, recorded by the same hand. `newest`: the highest id
   * among them, where the screen knows it.
   */
  const record = (send: () => Promise<unknown>, alike: Records, newest?: number) => save(async () => {
    if (open.value) return look()
    const latest = async () => Math.max(0, ...(await alike()).map(({ id }) => id))
    const before = newest ?? await latest()
    try {
      await send()
    } catch (error) {
      if (isRefusal(error)) throw error
      open.value = async () => await latest() > before
      return look()
    }
    done()
  }, failed)

  return { busy, record, isOpen: computed(() => open.value !== undefined), check: () => save(look, failed) }
}
