import { defineAsyncComponent, onScopeDispose } from 'vue'
import { onBeforeRouteLeave } from 'vue-router'
import { enclosingDialog, holdPage, isGoingBack, openDialog } from './useDialog'

const Confirmation = defineAsyncComponent(() => import('@/components/Modal/ModalConfirmation.vue'))
const ConfirmationLeave = defineAsyncComponent(() => import('@/components/Modal/ModalConfirmationLeave.vue'))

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

/** Asks before input is lost; answers whether it may be. */
export async function askToDiscard() {
  let discards = false
  await openDialog(ConfirmationLeave, {
    title: 'nisteSpremiliPodatkeSigurnoEliteOtii',
    subtitle: 'Potvrdom će uneseni podaci biti izbrisani',
    onDiscardChanges: () => (discards = true),
  })
  return discards
}

/** Asks before input is lost: when the user leaves the page, or the dialog that the calling component stands in. */
export function guardLeaving(isUnsaved: () => boolean) {
  const dialog = enclosingDialog()
  if (dialog) {
    dialog.mayLeave = async () => !isUnsaved() || askToDiscard()
    // A form may go before its dialog does.
    onScopeDispose(() => (dialog.mayLeave = undefined))
    return
  }
  holdPage(isUnsaved, askToDiscard)
  onBeforeRouteLeave(() => isGoingBack() || !isUnsaved() || askToDiscard())
}
