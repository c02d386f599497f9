import { defineAsyncComponent, onScopeDispose } from 'vue'
import { onBeforeRouteLeave } from 'vue-router'
import { enclosingDialog, holdPage, holdReload, isGoingBack, openDialog } from './useDialog'
import { fetchAhead } from '@/app/ahead'

const Confirmation = defineAsyncComponent(() => import('@/components/Modal/ModalConfirmation.vue'))
const loadConfirmationLeave = () => import('@/components/Modal/ModalConfirmationLeave.vue')
const ConfirmationLeave = defineAsyncComponent(loadConfirmationLeave)
// The question must be there when a new release has replaced the code.
fetchAhead(loadConfirmationLeave)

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
  const mayLeave = async () => !isUnsaved() || askToDiscard()
  holdReload(mayLeave)
  const dialog = enclosingDialog()
  if (dialog) {
    dialog.mayLeave = mayLeave
    // A form may go before its dialog does.
    onScopeDispose(() => (dialog.mayLeave = undefined))
    return
  }
  holdPage(isUnsaved, askToDiscard)
  onBeforeRouteLeave(() => isGoingBack() || mayLeave())
}
