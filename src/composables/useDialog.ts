import { computed, hasInjectionContext, inject, markRaw, onScopeDispose, shallowReactive, watch, type Component, type InjectionKey } from 'vue'
import { screenChanged } from '@/app/taps'
import { router } from '@/router'

export interface OpenDialog {
  id: number
  content: Component
  props: Record<string, unknown>
  closed: () => void
  /** Nobody leaves it now: its content alone may end it. */
  isHeld?: () => boolean
  /** Asks its user before he leaves it. */
  mayLeave?: () => Promise<boolean>
}

/** The dialogs that are open, the last one on top. */
export const openDialogs = shallowReactive<OpenDialog[]>([])
export const topDialog = computed(() => openDialogs.at(-1))

/** The heading that names a dialog has this id, and tells what it says. */
export const dialogHead: InjectionKey<{ id: string; tell: (title: string) => void }> = Symbol('dialog head')

let lastId = 0

/**
 * Opens a dialog: its component is only the content, reports by events ("onUpdate" and the like, given
 * among the props) and asks for its end with the event "close". Resolves when it has closed.
 */
export function openDialog(content: Component, props: Record<string, unknown> = {}): Promise<void> {
  holdFirstPage()
  screenChanged()
  return new Promise(closed => openDialogs.push(shallowReactive({ id: ++lastId, content: markRaw(content), props, closed })))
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
  if (!dialog.isHeld?.() && (!dialog.mayLeave || await dialog.mayLeave())) closeDialog(dialog)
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

const saves = new Set<() => boolean>()

/** The browser asks before its window closes or loads anew while `isBusy`. */
export function holdWindow(isBusy: () => boolean) {
  saves.add(isBusy)
  onScopeDispose(() => saves.delete(isBusy))
}

window.addEventListener('beforeunload', event => {
  if ([...saves].some(isBusy => isBusy())) event.preventDefault()
})

/** Answers whether there was one to close. */
export function closeTopDialog() {
  const dialog = topDialog.value
  if (dialog) leaveDialog(dialog)
  return Boolean(dialog)
}

watch(() => openDialogs.length > 0, open => {
  const page = document.documentElement
  // The place of a scroll bar is kept, or the page would jump sideways.
  page.style.scrollbarGutter = open && page.scrollHeight > page.clientHeight ? 'stable' : ''
  page.style.overflow = open ? 'hidden' : ''
})

interface WayBack {
  /** The dialog that it lies in; none for a page. */
  dialog: OpenDialog | undefined
  close: () => boolean
}

const waysBack = new Set<WayBack>()

/** For what lies in the place of a page or a dialog's content: the way back closes it. `close` answers whether there was something to close. */
export function useWayBack(close: () => boolean) {
  const way = { dialog: topDialog.value, close }
  waysBack.add(way)
  holdFirstPage()
  onScopeDispose(() => waysBack.delete(way))
}

/** Pages with input: each asks before the way back leaves it, and answers whether it does. */
const pagesWithInput = new Set<() => boolean>()

/** Asks before the user leaves the page by the way back, while `isUnsaved`. */
export function holdPage(isUnsaved: () => boolean, ask: () => Promise<boolean>) {
  let mayLeave = false
  const askFirst = () => {
    if (mayLeave || !isUnsaved()) return false
    const way = steps || -1
    ask().then(leaves => {
      mayLeave = leaves
      if (leaves) history.go(way)
    })
    return true
  }
  pagesWithInput.add(askFirst)
  watch(isUnsaved, unsaved => unsaved && holdFirstPage())
  onScopeDispose(() => pagesWithInput.delete(askFirst))
}

/** All input that a reload would lose: each asks first, and answers whether it may. */
const inputs = new Set<() => Promise<boolean>>()

export function holdReload(mayLeave: () => Promise<boolean>) {
  inputs.add(mayLeave)
  onScopeDispose(() => inputs.delete(mayLeave))
}

export async function mayReload() {
  for (const mayLeave of inputs) if (!await mayLeave()) return false
  return true
}

/** One step back without leaving the page, as phones have taught everybody; answers whether there was one. */
export const stepBack = () =>
  [...waysBack].some(({ dialog, close }) => dialog === topDialog.value && close())
  || closeTopDialog()
  || [...pagesWithInput].some(askFirst => askFirst())

/** How far the browser's own buttons have moved, while the router decides whether they may. */
let steps = 0
export const isGoingBack = () => steps < 0
router.options.history.listen((_to, _from, { delta }) => void (steps = delta))

router.beforeEach(() => !(isGoingBack() && stepBack()))

router.afterEach((to, from, failed) => {
  steps = 0
  if (!failed && to.path !== from.path) closeDialogs()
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
