import {
  computed, hasInjectionContext, inject, markRaw, shallowReactive, watch, type Component, type InjectionKey,
} from 'vue'
import { screenChanged } from '@/app/taps'

export interface OpenDialog {
  id: number
  content: Component
  props: Record<string, unknown>
  closed: () => void
  /** While it returns true, the user can't close the dialog. */
  isLocked?: () => boolean
}

/** The open dialogs, the top one last. */
export const openDialogs = shallowReactive<OpenDialog[]>([])
export const topDialog = computed(() => openDialogs.at(-1))

/** Lets a heading name the dialog around it: the `id` for the heading's element, and `setTitle` for each new title. */
export const dialogHead: InjectionKey<{ id: string; setTitle: (title: string) => void }> = Symbol('dialog head')

let lastId = 0

/** The props and events of a component, also of an asynchronous or generic one. */
type PropsOf<Content> = Content extends new (...args: never) => { $props: infer Props } ? Props
  : Content extends (props: infer Props, ...args: never) => unknown ? Props : never

/**
 * Opens a dialog with the component as its content, and resolves when it has closed. The component emits "close" to
 * close the dialog. `props` can be reactive, and also contain listeners, such as "onUpdate".
 */
export function openDialog<Content extends Component>(content: Content, props?: PropsOf<Content>): Promise<void> {
  screenChanged()
  return new Promise(closed => openDialogs.push(shallowReactive({ id: ++lastId, content: markRaw(content), props: props ?? {}, closed })))
}

/** Closes a dialog without asking about unsaved input. */
export function closeDialog(dialog: OpenDialog) {
  const index = openDialogs.indexOf(dialog)
  if (index < 0) return
  screenChanged()
  openDialogs.splice(index, 1)
  dialog.closed()
}

export const closeDialogs = () => [...openDialogs].reverse().forEach(closeDialog)

/** Provided by every dialog to its content. */
export const ownDialog: InjectionKey<OpenDialog> = Symbol('dialog')

/** The dialog that contains the calling component, if any. */
export const enclosingDialog = () => (hasInjectionContext() ? inject(ownDialog, undefined) : undefined)

/** Keeps the user from closing the dialog around the calling component while `isLocked` returns true. */
export function lockDialog(isLocked: () => boolean) {
  const dialog = enclosingDialog()
  if (!dialog) return
  const isLockedByOthers = dialog.isLocked
  dialog.isLocked = () => isLocked() || Boolean(isLockedByOthers?.())
}

watch(() => openDialogs.length > 0, open => {
  const page = document.documentElement
  // Replaces the width of the scroll bar, so that the page doesn't jump sideways.
  page.style.paddingRight = open ? `${innerWidth - page.clientWidth}px` : ''
  page.style.overflow = open ? 'hidden' : ''
})
