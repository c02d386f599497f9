import { computed, nextTick, ref } from 'vue'
import { dismiss, toast, toasts } from './toast'
import { asker, outOfReach, retryUntilResponse } from './retryUntilResponse'
import { hasUnsaved } from './unsavedInput'
import { closeDialogs, lockDialog } from './useDialog'
import { useShown } from './useShown'
import { keepFocus } from '@/app/focus'
import { isRefusal } from '@/app/http'
import { router } from '@/router'
import { goBack } from '@/router/back'
import { localePath } from '@/router/locale'

/** Texts are message keys. */
export interface SaveOptions {
  /** Said once it is done. */
  done?: string
  /** Said when it failed, or what deals with the failure instead. */
  failed?: string | ((error: unknown) => unknown)
  /** Loads again what it may have changed, however it ended, before anything is said. */
  reload?: () => Promise<unknown>
  /** The address that it leads to, ".." for the page before, or what loads again or closes; a function may answer an address. The button stays busy until that stands. */
  next?: string | (() => unknown)
  /**
   * For what must not happen twice: how things stand that this save alone changes, such as the id of the newest
   * payment by the same hand, asked of the back end. When no answer comes, it is asked until the state before and
   * the state after tell whether it was done.
   */
  state?: () => Promise<unknown>
}

/** The number of pending saves. Closing or reloading the window would lose their result. */
const pending = ref(0)
export const isSaving = computed(() => pending.value > 0)
window.addEventListener('beforeunload', event => isSaving.value && event.preventDefault())

/**
 * One save at a time: `busy` marks its button and locks its input until the end is known and what follows stands;
 * another press does nothing. `save` answers whether the work was done.
 */
export function useSave() {
  const busy = ref(false)
  const isShown = useShown()
  /** Whoever left now would take it for cancelled, and do it again. */
  const isLocked = ref(false)
  lockDialog(() => isLocked.value)

  async function once(work: () => Promise<unknown>, state: () => Promise<unknown>) {
    const now = async () => JSON.stringify([await state()])
    const whose = asker()
    isLocked.value = true
    const before = await now()
    try {
      await work()
    } catch (error) {
      // The end will be told wherever its user is by then.
      const release = () => void (isLocked.value = false)
      if (isRefusal(error) || await retryUntilResponse(now, release, whose) === before) throw error
    }
  }

  async function attempt(work: () => Promise<unknown>, { state, reload = async () => {}, failed = 'Došlo je do greške. Pokušajte ponovno.' }: SaveOptions) {
    pending.value++
    try {
      await (state ? once(work, state) : work()).finally(reload)
      return true
    } catch (error) {
      if (error === outOfReach) return false
      if (typeof failed === 'string') toast.danger(failed)
      else await failed(error)
      return false
    } finally {
      pending.value--
    }
  }

  async function follow(next: SaveOptions['next']) {
    const address = typeof next === 'function' ? await next() : next
    // Its user may have gone elsewhere meanwhile.
    if (typeof address === 'string' && isShown()) {
      // The way back would only close what he has opened, such as the menu.
      if (address === '..' && !hasUnsaved()) closeDialogs()
      await (address === '..' ? goBack() : router.push(localePath(address)))
    }
    await nextTick()
  }

  async function save(work: () => Promise<unknown>, options: SaveOptions = {}) {
    if (busy.value || !isShown()) return false
    const { done, next } = options
    const giveFocusBack = keepFocus()
    const complaints = toasts.filter(({ kind, act }) => kind === 'danger' && !act)
    busy.value = true
    try {
      if (!await attempt(work, options)) return false
      complaints.forEach(dismiss)
      if (done) toast.success(done)
      await follow(next)
      return true
    } finally {
      isLocked.value = false
      // What fades out takes no more presses.
      busy.value = !isShown()
      // The pressed button may have been disabled meanwhile, or be gone.
      nextTick(giveFocusBack)
    }
  }

  return { busy, save }
}
