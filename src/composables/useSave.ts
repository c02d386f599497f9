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
  let last = 0
  /** The caller deals with an answer, and may go on with another save. */
  let goesOn = false

  /** Not before its caller has dealt with the answer, and the router with him. */
  async function release(mine: number) {
    goesOn = true
    // The router says so some steps after it was asked for a page.
    for (let step = 0; step < 20; step++) await nextTick()
    if (mine !== last) return
    goesOn = false
    await pageStands()
    await nextTick()
    if (mine === last) busy.value = !isShown()
  }

  async function save(work: () => Promise<unknown>, failed: string | ((error: unknown) => void) = 'Došlo je do greške. Pokušajte ponovno.') {
    if ((busy.value && !goesOn) || !isShown()) return false
    const mine = ++last
    goesOn = false
    busy.value = true
    try {
      await work()
      return true
    } catch (error) {
      if (typeof failed === 'string') toast.danger(failed)
      else failed(error)
      return false
    } finally {
      release(mine)
    }
  }

  return { busy, save }
}
