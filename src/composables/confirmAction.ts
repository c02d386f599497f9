import { defineAsyncComponent } from 'vue'
import { openDialog } from './useDialog'
import { prefetch } from '@/router/prefetch'

const loadConfirmation = () => import('@/components/Modal/ModalConfirmation.vue')
const ModalConfirmation = defineAsyncComponent(loadConfirmation)
// Loaded early, so that the dialog appears immediately.
prefetch(loadConfirmation)

interface Confirmation {
  /** Texts are message keys. */
  title?: string
  subtitle?: string
  /** Whether the action destroys something: the confirming button is red. */
  destroys?: boolean
}

/** Asks the user to confirm an action. Returns false if they cancel or close the dialog. */
export async function confirmAction({ title = 'jesteLiSigurni', subtitle, destroys = true }: Confirmation = {}) {
  let confirmed = false
  await openDialog(ModalConfirmation, { title, subtitle, destroys, onUpdate: () => (confirmed = true) })
  return confirmed
}
