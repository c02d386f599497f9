import { markRaw, shallowReactive, type Component } from 'vue'
import { router } from '@/router'

interface OpenDialog {
  id: number
  content: Component
  props: Record<string, unknown>
  closed: () => void
}

/** The dialogs that are open, the last one on top. */
export const openDialogs = shallowReactive<OpenDialog[]>([])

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

router.afterEach((to, from) => {
  if (to.path !== from.path) [...openDialogs].reverse().forEach(closeDialog)
})
