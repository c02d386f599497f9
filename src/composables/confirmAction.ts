import { defineAsyncComponent } from 'vue'
import { openDialog } from './useDialog'

const Confirmation = defineAsyncComponent(() => import('@/components/Modal/ModalConfirmation.vue'))

interface Question {
  /** Texts are message keys. */
  title?: string
  subtitle?: string
  /** False where the yes destroys nothing, and so isn't red. */
  destroys?: boolean
}

/** Asks before something final happens; everything but the yes is a no. */
export async function confirmAction({ title = 'jesteLiSigurni', subtitle, destroys = true }: Question = {}) {
  let confirmed = false
  await openDialog(Confirmation, { title, subtitle, destroys, onUpdate: () => (confirmed = true) })
  return confirmed
}
