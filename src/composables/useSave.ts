import { computed, nextTick, ref } from 'vue'
import { dismiss, toast, toasts } from './toast'
import { currentSession, retryUntilResponse, sessionChanged } from './retryUntilResponse'
import { hasUnsaved } from './unsavedInput'
import { closeDialogs, lockDialog } from './useDialog'
import { useShown } from './useShown'
import { keepFocus } from '@/app/focus'
import { isRefusal } from '@/app/http'
import { screenChanged } from '@/app/taps'
import { router } from '@/router'
import { goBack } from '@/router/back'
import { localePath } from '@/router/locale'

/** Texts are message keys. */
export interface SaveOptions {
  /** Shown after success. */
  done?: string
  /** Shown after a failure, or a function that handles the error instead. */
  failed?: string | ((error: unknown) => unknown)
  /**
   * Loads again what the save may have changed. Runs after success and failure, before a message is shown. Its own failure
   * is ignored: the save itself may have succeeded, and the user would book or pay again.
   */
  reload?: () => Promise<unknown>
  /**
   * Follows after success, while the button is still busy: an address to open, ".." for the previous page, or a
   * function that reloads or closes something. The function may return an address.
   */
  next?: string | (() => unknown)
  /**
   * For actions that must not run twice, such as payments. Loads a value that only this action changes, such as the id
   * of the newest payment that this user has recorded. If the response is lost, a changed value shows that the action
   * was carried out.
   */
  state?: () => Promise<unknown>
}

/** The number of pending saves. Closing or reloading the window would lose their result. */
const pending = ref(0)
export const isSaving = computed(() => pending.value > 0)
window.addEventListener('beforeunload', event => isSaving.value && event.preventDefault())

/**
 * Runs one save at a time. `busy` disables the button and the input until the save and its `next` have finished.
 * `save` returns whether the work succeeded. While `busy`, it does nothing and returns false.
 */
export function useSave() {
  const busy = ref(false)
  const isShown = useShown()
  /** Keeps the dialog open: a user who left now would think the payment was cancelled, and pay twice. */
  const isLocked = ref(false)
  lockDialog(() => isLocked.value)

  /** Does the work. If the response is lost, compares the state to find out whether the work was carried out. */
  async function workOnce(work: () => Promise<unknown>, state: () => Promise<unknown>) {
    const loadState = async () => JSON.stringify([await state()])
    const session = currentSession()
    isLocked.value = true
    const before = await loadState()
    try {
      await work()
    } catch (error) {
      if (isRefusal(error)) throw error
      // The user may leave while this waits for the network: the result is shown on every screen.
      const unlock = () => void (isLocked.value = false)
      const after = await retryUntilResponse(loadState, unlock, session)
      if (after === before) throw error
    }
  }

  async function attempt(work: () => Promise<unknown>, { state, reload = async () => {}, failed = 'Došlo je do greške. Pokušajte ponovno.' }: SaveOptions) {
    pending.value++
    try {
      await (state ? workOnce(work, state) : work()).finally(() => reload().catch(() => undefined))
      return true
    } catch (error) {
      if (error === sessionChanged) return false
      if (typeof failed === 'string') toast.danger(failed)
      else await failed(error)
      return false
    } finally {
      pending.value--
    }
  }

  async function runNext(next: SaveOptions['next']) {
    const address = typeof next === 'function' ? await next() : next
    // The user may have opened another page during the save.
    if (typeof address === 'string' && isShown()) {
      // With an open dialog or menu, going back would only close that.
      if (address === '..' && !hasUnsaved()) closeDialogs()
      await (address === '..' ? goBack() : router.push(localePath(address)))
    }
    await nextTick()
  }

  async function save(work: () => Promise<unknown>, options: SaveOptions = {}) {
    if (busy.value || !isShown()) return false
    const { done, next } = options
    const restoreFocus = keepFocus()
    const earlierErrors = toasts.filter(({ kind, onTap }) => kind === 'danger' && !onTap)
    busy.value = true
    try {
      if (!await attempt(work, options)) return false
      earlierErrors.forEach(dismiss)
      if (done) toast.success(done)
      await runNext(next)
      return true
    } finally {
      isLocked.value = false
      screenChanged()
      // The button of a closing dialog stays disabled: a second tap would save again.
      busy.value = !isShown()
      // A button loses the focus while it is disabled.
      nextTick(restoreFocus)
    }
  }

  return { busy, save }
}
