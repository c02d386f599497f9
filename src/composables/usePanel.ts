import { getCurrentInstance } from 'vue'
import { closeOnBack } from './backButton'
import { confirmDiscard } from './unsavedInput'

/**
 * For a form that is shown instead of a list or page. Returns the function for the form's own back button. This and the
 * browser's back button close the form, and ask first if input is unsaved.
 */
export function usePanel(isUnsaved: () => boolean, close: () => void) {
  const { proxy } = getCurrentInstance()!
  async function leave() {
    if (await confirmDiscard(isUnsaved)) close()
  }
  closeOnBack(() => {
    // Ignores a form on a hidden tab.
    if (!(proxy!.$el as HTMLElement).offsetParent) return false
    leave()
    return true
  })
  return leave
}
