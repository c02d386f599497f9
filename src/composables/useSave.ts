import { nextTick, ref } from 'vue'
import { toast } from './toast'
import { useShown } from './useShown'
import { pageStands } from '@/router/leading'

/**
 * One save at a time: `busy` marks its button, a second press does nothing. A failure is said by toast
 * unless `failed` deals with it. Answers whether the work was done. A save that closes its dialog or leads
 * to another page stays busy until its screen is gone.
 */
export function useSave() {
  const busy = ref(false)
  const isShown = useShown()

  /** Not before its caller has dealt with the answer, and the router with him. */
  async function release() {
    // The router says so some steps after it was asked for a page.
    for (let step = 0; step < 20; step++) await nextTick()
    await pageStands()
    await nextTick()
    busy.value = !isShown()
  }

  async function save(work: () => Promise<unknown>, failed: string | ((error: unknown) => void) = 'Došlo je do greške. Pokušajte ponovno.') {
    if (busy.value || !isShown()) return false
    busy.value = true
    try {
      await work()
      return true
    } catch (error) {
      if (typeof failed === 'string') toast.danger(failed)
      else failed(error)
      return false
    } finally {
      release()
    }
  }

  return { busy, save }
}
