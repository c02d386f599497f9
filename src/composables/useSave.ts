import { computed, nextTick, ref, shallowRef } from 'vue'
import { sayNoAnswer } from './sayWhy'
import { dismiss, toast, toasts, type Toast } from './toast'
import { holdDialog } from './useDialog'
import { useShown } from './useShown'
import { keepFocus } from '@/app/focus'
import { isRefusal } from '@/app/http'
import { router } from '@/router'
import { localePath } from '@/router/locale'

/** Texts are message keys. */
export interface SaveOptions {
  /** Said once it is done. */
  done?: string
  /** Said when it failed, or what deals with the failure instead. */
  failed?: string | ((error: unknown) => unknown)
  /** The address that it leads to, or what loads again or closes; a function may answer an address. The button stays busy until that stands. */
  next?: string | (() => unknown)
  /**
   * For what must not happen twice: how things stand that this save alone changes, such as the id of the newest
   * payment by the same hand. When no answer comes, the state before and the state after tell whether it was done.
   */
  state?: () => Promise<unknown>
}

/**
 * One save at a time: `busy` marks its button, and another press does nothing until what follows stands.
 * `open` holds while nobody knows how the last save ended; the next press asks that first, so its input
 * stays locked. `save` answers whether the work was done.
 */
export function useSave() {
  const busy = ref(false)
  const isShown = useShown()
  /** The state before a save that neither got an answer nor could ask for the state after it. */
  const before = shallowRef<string>()
  let mayDouble = false
  /** What was said of failures, until a save succeeds. */
  const complaints = new Set<Toast>()
  // Whoever left now would take it for cancelled, and do it again.
  holdDialog(() => busy.value && mayDouble)

  async function once(work: () => Promise<unknown>, state: () => Promise<unknown>) {
    const now = async () => JSON.stringify([await state()])
    const earlier = before.value
    const current = await now()
    before.value = undefined
    if (earlier !== undefined && earlier !== current) return
    try {
      await work()
    } catch (error) {
      if (isRefusal(error)) throw error
      before.value = current
      const isSame = await now() === current
      before.value = undefined
      if (isSame) throw error
    }
  }

  async function fail(error: unknown, failed: NonNullable<SaveOptions['failed']>) {
    const earlier = [...toasts]
    if (before.value !== undefined) sayNoAnswer()
    else if (typeof failed === 'string') toast.danger(failed)
    else await failed(error)
    toasts.filter(said => !earlier.includes(said)).forEach(said => complaints.add(said))
  }

  async function follow(next: SaveOptions['next']) {
    const address = typeof next === 'function' ? await next() : next
    // Its user may have gone elsewhere meanwhile.
    if (typeof address === 'string' && isShown()) await router.push(localePath(address))
    await nextTick()
  }

  async function save(work: () => Promise<unknown>, options: SaveOptions = {}) {
    if (busy.value || !isShown()) return false
    const { done, failed = 'Došlo je do greške. Pokušajte ponovno.', next, state } = options
    const giveFocusBack = keepFocus()
    busy.value = true
    mayDouble = state !== undefined
    let isDone = true
    try {
      await (state ? once(work, state) : work())
    } catch (error) {
      isDone = false
      await fail(error, failed)
    }
    if (isDone) complaints.forEach(dismiss)
    if (isDone && done) toast.success(done)
    if (isDone) await follow(next)
    // What fades out takes no more presses.
    busy.value = !isShown()
    // The pressed button may have been disabled meanwhile, or be gone.
    nextTick(giveFocusBack)
    return isDone
  }

  return { busy, open: computed(() => before.value !== undefined), save }
}
