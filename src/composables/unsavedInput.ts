import { defineAsyncComponent, onScopeDispose, shallowReactive } from 'vue'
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

/** For forms: while `isUnsaved` returns true, the user is asked before leaving the page or the enclosing dialog. */
export function guardLeaving(isUnsaved: () => boolean) {
  const input = { dialog: enclosingDialog(), isUnsaved }
  inputs.add(input)
  onScopeDispose(() => inputs.delete(input))
}

window.addEventListener('beforeunload', event => hasUnsaved() && event.preventDefault())

const loadQuestion = () => import('@/components/Modal/ModalConfirmationLeave.vue')
const Question = defineAsyncComponent(loadQuestion)
// Loaded early: a new release may have replaced the code when it is needed.
prefetch(loadQuestion)
let question: Promise<boolean> | undefined

async function ask() {
  const [title, subtitle] = ['nisteSpremiliPodatkeSigurnoEliteOtii', 'Potvrdom će uneseni podaci biti izbrisani']
  let discards = false
  const closed = openDialog(Question, { title, subtitle, onDiscardChanges: () => (discards = true) })
  const isLoaded = await loadQuestion().then(() => true, () => false)
  await closed
  // Without the dialog's code the browser asks, so that the user can still leave.
  return isLoaded ? discards : confirm(`${t(title)}\n\n${t(subtitle)}`)
}

/** Asks the user before unsaved input is lost. Returns true if there is none, or the user agrees to lose it. */
export async function confirmDiscard(isLost = () => hasUnsaved()) {
  if (!isLost()) return true
  question ??= ask().finally(() => (question = undefined))
  return question
}

/** Forgets all unsaved input: the page is being left, and nothing asks again. */
export const discardInput = () => inputs.clear()

/** Call this before leaving the page without a link. Returns whether the user agrees. */
export async function confirmLeaving() {
  const leaves = await confirmDiscard()
  if (leaves) discardInput()
  return leaves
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
