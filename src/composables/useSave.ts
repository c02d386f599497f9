import { ref } from 'vue'
import { toast } from './toast'

/**
 * One save at a time: `busy` marks its button, a second press does nothing. A failure is said by toast
 * unless `failed` deals with it. Answers whether the work was done.
 */
export function useSave() {
  const busy = ref(false)

  async function save(work: () => Promise<unknown>, failed: string | ((error: unknown) => void) = 'Došlo je do greške. Pokušajte ponovno.') {
    if (busy.value) return false
    busy.value = true
    try {
      await work()
      return true
    } catch (error) {
      if (typeof failed === 'string') toast.danger(failed)
      else failed(error)
      return false
    } finally {
      busy.value = false
    }
  }

  return { busy, save }
}
