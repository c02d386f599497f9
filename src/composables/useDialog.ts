import { computed, markRaw, onScopeDispose, shallowReactive, watch, type Component, type InjectionKey } from 'vue'
import { router } from '@/router'

interface OpenDialog {
  id: number
  content: Component
  props: Record<string, unknown>
  closed: () => void
}

/** The dialogs that are open, the last one on top. */
export const openDialogs = shallowReactive<OpenDialog[]>([])
export const topDialog = computed(() => openDialogs.at(-1))

/** The id of the heading that names a dialog. */
export const dialogTitle: InjectionKey<string> = Symbol('dialog title')

let lastId = 0

/**
 * Opens a dialog: its component is only the content, reports by events ("onUpdate" and the like, given
 * among the props) and asks for its end with the event "close". Resolves when it has closed.
 */
export function openDialog(content: Component, props: Record<string, unknown> = {}): Promise<void> {
  return new Promise(closed => openDialogs.push({ id: ++lastId, content: markRaw(content), props, closed }))
}

export function closeDialog(dialog: OpenDialog) {
  const place = openDialogs.indexOf(dialog)
  if (place < 0) return
  openDialogs.splice(place, 1)
  dialog.closed()
}

/** Answers whether there was one to close. */
export function closeTopDialog() {
  const dialog = topDialog.value
  if (dialog) closeDialog(dialog)
  return Boolean(dialog)
}

watch(() => openDialogs.length > 0, open => {
  const page = document.documentElement
  // The place of a scroll bar is kept, or the page would jump sideways.
  page.style.scrollbarGutter = open && page.scrollHeight > page.clientHeight ? 'stable' : ''
  page.style.overflow = open ? 'hidden' : ''
})

let goesBack = false
router.options.history.listen((_to, _from, { direction }) => void (goesBack = direction === 'back'))

const waysBack = new Set<{ within: OpenDialog | undefined; close: () => boolean }>()

/**
 * For what lies in the place of a page, and for the steps of a dialog: the way back closes it. `close` answers whether
 * there was something to close.
 */
export function useWayBack(close: () => boolean) {
  const way = { within: topDialog.value, close }
  waysBack.add(way)
  onScopeDispose(() => waysBack.delete(way))
}

/** One step out of what is open over the page or in its place. Answers whether there was one. */
export const stepBack = () => [...waysBack].some(({ within, close }) => within === topDialog.value && close()) || closeTopDialog()

// The way back leads out of a dialog first, as phones have taught everybody.
router.beforeEach(() => !(goesBack && stepBack()))

router.afterEach((to, from, failed) => {
  goesBack = false
  if (!failed && to.path !== from.path) [...openDialogs].reverse().forEach(closeDialog)
})
