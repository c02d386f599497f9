import { defineAsyncComponent, inject } from 'vue'
import { onBeforeRouteLeave } from 'vue-router'
import { closeDialog, openDialog, openDialogs, ownDialog } from './useDialog'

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

async function askToDiscard() {
  let discards = false
  await openDialog(ConfirmationLeave, {
    title: 'nisteSpremiliPodatkeSigurnoEliteOtii',
    subtitle: 'Potvrdom će uneseni podaci biti izbrisani',
    onDiscardChanges: () => (discards = true),
  })
  return discards
}

/** Asks before the user closes the dialog that calls this, when its input would be lost. */
export function guardClosing(isUnsaved: () => boolean) {
  const dialog = inject(ownDialog, undefined)
  if (dialog) dialog.mayLeave = async () => !isUnsaved() || askToDiscard()
}

/** Asks before the user leaves a page whose input would be lost. */
export function guardLeaving(isUnsaved: () => boolean) {
  onBeforeRouteLeave(async () => {
    if (!isUnsaved()) return true
    // Somebody who goes back instead of answering stays.
    const asked = openDialogs.find(dialog => dialog.content === ConfirmationLeave)
    if (asked) {
      closeDialog(asked)
      return false
    }
    return askToDiscard()
  })
}
