import {
  computed, defineAsyncComponent, hasInjectionContext, inject, isRef, markRaw, onScopeDispose, shallowReactive, watch,
  type Component, type InjectionKey, type Ref,
} from 'vue'
import type { RouteLocation } from 'vue-router'
import { t } from '@/app/i18n'
import { screenChanged } from '@/app/taps'
import { router } from '@/router'
import { fetchAhead } from '@/router/ahead'
import { inLocale } from '@/router/locale'

export interface OpenDialog {
  id: number
  content: Component
  props: Record<string, unknown>
  closed: () => void
  /** Nobody leaves it now: its content alone may end it. */
  isHeld?: () => boolean
}

/** The dialogs that are open, the last one on top. */
export const openDialogs = shallowReactive<OpenDialog[]>([])
export const topDialog = computed(() => openDialogs.at(-1))

/** The heading that names a dialog has this id, and tells what it says. */
export const dialogHead: InjectionKey<{ id: string; tell: (title: string) => void }> = Symbol('dialog head')

let lastId = 0

/** What a component takes: its props and events, whatever `defineAsyncComponent` or a generic one makes of it. */
type PropsOf<Content> = Content extends new (...args: never) => { $props: infer Props } ? Props
  : Content extends (props: infer Props, ...args: never) => unknown ? Props : never

/**
 * Opens a dialog: its component is only the content, reports by events ("onUpdate" and the like, given
 * among the props) and asks for its end with the event "close". Follows the changes of a reactive `props`.
 * Resolves when it has closed.
 */
export function openDialog<Content extends Component>(content: Content, props?: PropsOf<Content>): Promise<void> {
  holdFirstPage()
  screenChanged()
  return new Promise(closed => openDialogs.push(shallowReactive({ id: ++lastId, content: markRaw(content), props: props ?? {}, closed })))
}

export function closeDialog(dialog: OpenDialog) {
  const place = openDialogs.indexOf(dialog)
  if (place < 0) return
  screenChanged()
  openDialogs.splice(place, 1)
  dialog.closed()
}

export const closeDialogs = () => [...openDialogs].reverse().forEach(closeDialog)

/** Its user wants to go. */
export async function leaveDialog(dialog: OpenDialog) {
  if (!dialog.isHeld?.() && await mayDiscard(() => hasUnsaved(dialog))) closeDialog(dialog)
}

export const ownDialog: InjectionKey<OpenDialog> = Symbol('dialog')

/** The dialog that the calling component stands in. */
export const enclosingDialog = () => (hasInjectionContext() ? inject(ownDialog, undefined) : undefined)

/** Keeps it open for as long as `isHeld`. */
export function holdDialog(isHeld: () => boolean) {
  const dialog = enclosingDialog()
  if (!dialog) return
  const others = dialog.isHeld
  dialog.isHeld = () => isHeld() || Boolean(others?.())
}

/** Answers whether there was one to close. */
export function closeTopDialog() {
  const dialog = topDialog.value
  if (dialog) leaveDialog(dialog)
  return Boolean(dialog)
}

watch(() => openDialogs.length > 0, open => {
  const page = document.documentElement
  // The place of a scroll bar is kept, or the page would jump sideways; the dialog's shadow lies on it, too.
  page.style.paddingRight = open ? `${innerWidth - page.clientWidth}px` : ''
  page.style.overflow = open ? 'hidden' : ''
})

interface WayBack {
  /** The dialog that it lies in; none for a page. */
  dialog: OpenDialog | undefined
  close: () => boolean
}

const waysBack = new Set<WayBack>()

/** For what lies in the place of a page or a dialog's content: the way back closes it. A function does that itself, and answers whether it was open. */
export function useWayBack(open: Ref<boolean> | (() => boolean)) {
  const close = isRef(open) ? () => open.value && !(open.value = false) : open
  const way = { dialog: topDialog.value, close }
  waysBack.add(way)
  holdFirstPage()
  onScopeDispose(() => waysBack.delete(way))
}

interface Input {
  dialog: OpenDialog | undefined
  isUnsaved: () => boolean
}

/** What forms hold that leaving them would lose. */
const inputs = new Set<Input>()

/** Whether anything typed is unsaved: on the whole page, or in one dialog. */
export const hasUnsaved = (dialog?: OpenDialog) => [...inputs].some(input => (!dialog || input.dialog === dialog) && input.isUnsaved())

/** For forms: while `isUnsaved`, every way out of the page, or of the dialog that the calling component stands in, asks first. */
export function guardLeaving(isUnsaved: () => boolean) {
  const input = { dialog: enclosingDialog(), isUnsaved }
  inputs.add(input)
  watch(isUnsaved, unsaved => unsaved && holdFirstPage())
  onScopeDispose(() => inputs.delete(input))
}

window.addEventListener('beforeunload', event => hasUnsaved() && event.preventDefault())

const loadQuestion = () => import('@/components/Modal/ModalConfirmationLeave.vue')
const Question = defineAsyncComponent(loadQuestion)
// It must be there when a new release has replaced the code.
fetchAhead(loadQuestion)
let question: Promise<boolean> | undefined

async function ask() {
  const [title, subtitle] = ['nisteSpremiliPodatkeSigurnoEliteOtii', 'Potvrdom će uneseni podaci biti izbrisani']
  let discards = false
  const closed = openDialog(Question, { title, subtitle, onDiscardChanges: () => (discards = true) })
  const isLoaded = await loadQuestion().then(() => true, () => false)
  await closed
  // No way out of the page may depend on code that a new release has replaced.
  return isLoaded ? discards : confirm(`${t(title)}\n\n${t(subtitle)}`)
}

/** Asks before typed input is lost; answers whether it may be. */
export const mayDiscard = async (isLost = () => hasUnsaved()) => !isLost() || (question ??= ask().finally(() => (question = undefined)))

/** The page is left for certain: nobody asks any more. */
export const giveUpInput = () => inputs.clear()

/** Every way out of the page asks this before it does anything. */
export async function mayLeave() {
  const leaves = await mayDiscard()
  if (leaves) giveUpInput()
  return leaves
}

/** The way back goes on after a yes. */
function askBack() {
  if (!hasUnsaved()) return false
  const way = steps || -1
  mayLeave().then(leaves => leaves && history.go(way))
  return true
}

/** One step back without leaving the page, as phones have taught everybody; answers whether there was one. */
export const stepBack = () =>
  [...waysBack].some(({ dialog, close }) => dialog === topDialog.value && close())
  || closeTopDialog()
  || askBack()

/** How far the browser's own buttons have moved, while the router decides whether they may. */
let steps = 0
router.options.history.listen((_to, _from, { delta }) => void (steps = delta))

/** In another language a page keeps what was typed. */
const isSamePage = (to: RouteLocation, from: RouteLocation) => inLocale(to.path, 'hr') === inLocale(from.path, 'hr')

router.beforeEach((to, from) => (steps < 0 ? !stepBack() : isSamePage(to, from) || mayLeave()))

router.afterEach((to, from, failed) => {
  steps = 0
  if (!failed && !isSamePage(to, from)) closeDialogs()
})

interface Entry {
  /** The address before this one; none on the first page of a visit. */
  back?: string | null
  /** Stands below the first page's own entry. */
  isFloor?: boolean
  isHeld?: boolean
}

/** From the first page the way back leads out of the application, unasked: an entry below it lets a step back end here. */
function holdFirstPage() {
  // The browser stands on another page's entry until the router has decided.
  if (steps) return
  const entry = (history.state ?? {}) as Entry
  if (entry.back || entry.isHeld) return
  history.replaceState({ ...entry, isFloor: true }, '')
  history.pushState({ ...entry, isFloor: false, isHeld: true }, '')
}

// Before the router hears of it: for it nothing has changed.
window.addEventListener('popstate', event => {
  if (!(event.state as Entry | null)?.isFloor) return
  event.stopImmediatePropagation()
  if (stepBack()) holdFirstPage()
  else history.back()
}, { capture: true })
