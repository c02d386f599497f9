import { defineAsyncComponent, onScopeDispose, shallowReactive, shallowRef } from 'vue'
import { closeDialog, enclosingDialog, openDialog, topDialog, type OpenDialog } from './useDialog'
import { t } from '@/app/i18n'
import { prefetch } from '@/router/prefetch'

interface Input {
  dialog: OpenDialog | undefined
  isUnsaved: () => boolean
}

const inputs = shallowReactive(new Set<Input>())

/** Whether the page, or one dialog, has unsaved input. */
export const hasUnsaved = (dialog?: OpenDialog) => [...inputs].some(input => (!dialog || input.dialog === dialog) && input.isUnsaved())

/** Asks the user before they leave the page or the enclosing dialog, while `isUnsaved` returns true. For forms. */
export function guardLeaving(isUnsaved: () => boolean) {
  const input = { dialog: enclosingDialog(), isUnsaved }
  inputs.add(input)
  onScopeDispose(() => inputs.delete(input))
}

window.addEventListener('beforeunload', event => hasUnsaved() && event.preventDefault())

const loadConfirmation = () => import('@/components/Modal/ModalConfirmationLeave.vue')
const Confirmation = defineAsyncComponent(loadConfirmation)
// Loaded early: after a new release, the server may no longer have this file.
prefetch(loadConfirmation)
/** The result of the open dialog. All callers share it, so that the dialog opens only once. */
export const confirmation = shallowRef<Promise<boolean>>()

async function openConfirmation() {
  const [title, subtitle] = ['nisteSpremiliPodatkeSigurnoEliteOtii', 'Potvrdom će uneseni podaci biti izbrisani']
  let discards = false
  const closed = openDialog(Confirmation, { title, subtitle, onDiscardChanges: () => (discards = true) })
  const isLoaded = await loadConfirmation().then(() => true, () => false)
  await closed
  // If the dialog's code can't be loaded, the browser asks, so that the user can still leave.
  return isLoaded ? discards : confirm(`${t(title)}\n\n${t(subtitle)}`)
}

/** Asks the user before unsaved input is lost. Returns true if there is none, or the user agrees to lose it. */
export async function confirmDiscard(isUnsaved = () => hasUnsaved()) {
  if (!isUnsaved()) return true
  confirmation.value ??= openConfirmation().finally(() => (confirmation.value = undefined))
  return confirmation.value
}

/** Forgets all unsaved input, so that leaving the page doesn't ask again. */
export const discardInput = () => inputs.clear()

/** Call this before leaving the page without a link. Returns whether the user agrees. */
export async function confirmLeaving() {
  const isConfirmed = await confirmDiscard()
  if (isConfirmed) discardInput()
  return isConfirmed
}

/** Closes a dialog for the user. Asks first if it has unsaved input. */
export async function leaveDialog(dialog: OpenDialog) {
  if (dialog.isLocked?.()) return
  if (await confirmDiscard(() => hasUnsaved(dialog))) closeDialog(dialog)
}

/** Closes the top dialog for the user. Returns whether there is one. */
export function leaveTopDialog() {
  const dialog = topDialog.value
  if (dialog) leaveDialog(dialog)
  return Boolean(dialog)
}
