import { getCurrentInstance } from 'vue'
import { closeOnBack } from './backButton'
import { confirmDiscard } from './unsavedInput'

/**
 * For a component with a form that lies in the place of a page or a list: answers what its own button back does.
 * That and the way back close it, and ask first while something is unsaved.
 */
export function usePanel(isUnsaved: () => boolean, close: () => void) {
  const { proxy } = getCurrentInstance()!
  const leave = async () => void (await confirmDiscard(isUnsaved) && close())
  closeOnBack(() => {
    // It keeps its state while another tab is shown.
    if (!(proxy!.$el as HTMLElement).offsetParent) return false
    leave()
    return true
  })
  return leave
}
