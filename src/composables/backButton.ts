import { isRef, onScopeDispose, watch, type Ref } from 'vue'
import type { RouteLocation } from 'vue-router'
import { confirmLeaving, hasUnsaved, leaveTopDialog } from './unsavedInput'
import { closeDialogs, openDialogs, topDialog, type OpenDialog } from './useDialog'
import { router } from '@/router'
import { beforePopstate } from '@/router/beforePopstate'
import { inLocale } from '@/router/locale'

// The back button of the browser or the phone closes what is open on the page. If nothing is open, it leaves the page.

interface Closable {
  /** The dialog that contains it; undefined on the page itself. */
  dialog: OpenDialog | undefined
  /** Returns whether there was something to close. */
  close: () => boolean
}

const closables = new Set<Closable>()

/** Lets the back button close something that covers a page or a dialog's content, such as a step of a wizard. */
export function closeOnBack(open: Ref<boolean> | (() => boolean)) {
  function closeRef(isOpen: Ref<boolean>) {
    const wasOpen = isOpen.value
    isOpen.value = false
    return wasOpen
  }
  const closable = { dialog: topDialog.value, close: isRef(open) ? () => closeRef(open) : open }
  closables.add(closable)
  addFloor()
  onScopeDispose(() => closables.delete(closable))
}

/** How many history entries the browser has just moved; negative: back. 0 again once the router has finished. */
let steps = 0
router.options.history.listen((_to, _from, { delta }) => void (steps = delta))

/** Asks about unsaved input, and goes back if the user agrees. */
function askBeforeBack() {
  if (!hasUnsaved()) return false
  const delta = steps || -1
  confirmLeaving().then(isConfirmed => isConfirmed && history.go(delta))
  return true
}

/** Handles the back button on the current page. Returns false if there is nothing to close or to ask. */
export function handleBack() {
  const hasClosed = [...closables].some(({ dialog, close }) => dialog === topDialog.value && close())
  return hasClosed || leaveTopDialog() || askBeforeBack()
}

/** Ignores the language: changing it keeps the page and its input. */
const isSamePage = (to: RouteLocation, from: RouteLocation) => inLocale(to.path, 'hr') === inLocale(from.path, 'hr')

router.beforeEach((to, from) => {
  if (steps < 0) return !handleBack()
  if (isSamePage(to, from)) return true
  return confirmLeaving()
})

router.afterEach((to, from, failed) => {
  steps = 0
  if (!failed && !isSamePage(to, from)) closeDialogs()
})

// The browser's history of a visit that began at /courts:
//
//     the previous site | the floor: /courts | the first page: /courts | the next page: /courts/1
//
// The floor is an additional entry with the address of the first page. Without it, the back button would leave the
// application from there, without closing or asking anything. With it, the back button opens the floor. If something
// closes or asks, the browser goes forward again to the first page. Otherwise it goes back once more, and leaves.

interface Entry {
  /** The previous address; null on the first page of a visit. */
  back?: string | null
  /** The number of the page in this visit. The floor has that of the first page. */
  position: number
  isFloor?: boolean
  /** Set on the first page, if there is a floor below it. */
  hasFloor?: boolean
}

/** The moment of the last tap or key press, like `performance.now()`. */
let lastInputAt = -Infinity
/** True while the browser returns from the floor to the first page. */
let isReturning = false

/**
 * Adds the floor, if there is something to close or unsaved input.
 * If the browser has stopped on the floor, adds the first page again when another page opens. Not earlier: the forward
 * button would lose its pages.
 */
function addFloor(opensPage = false) {
  // During a navigation, `history.state` already belongs to the other page.
  if (steps || isReturning) return
  // Safari's back button skips entries that are added more than 10 seconds after a tap or key press.
  if (performance.now() - lastInputAt > 9000) return
  const entry = (history.state ?? {}) as Entry
  if (entry.back || entry.hasFloor) return
  const isNeeded = opensPage ? entry.isFloor : closables.size || openDialogs.length || hasUnsaved()
  if (!isNeeded) return
  history.replaceState({ ...entry, isFloor: true }, '')
  history.pushState({ ...entry, isFloor: false, hasFloor: true }, '')
}

for (const type of ['click', 'keydown', 'beforeinput']) {
  window.addEventListener(type, () => {
    lastInputAt = performance.now()
    addFloor()
  }, { capture: true })
}
router.beforeEach(() => addFloor(true))
watch(() => openDialogs.length, (count, before) => count > before && addFloor(), { flush: 'sync' })
watch(() => hasUnsaved(), isUnsaved => isUnsaved && addFloor())

beforePopstate(event => {
  const entry = event.state as Entry | null
  if (!entry?.isFloor) {
    if (isReturning) event.stopImmediatePropagation()
    isReturning = false
    return
  }
  const { position } = router.options.history.state as unknown as Entry
  isReturning = true
  if (handleBack()) {
    event.stopImmediatePropagation()
    // Safari may have skipped pages: it treats those that opened without a tap like the floor.
    return history.go(position - entry.position + 1)
  }
  isReturning = false
  // The browser has skipped pages, and the router opens the first one.
  if (position !== entry.position) return
  event.stopImmediatePropagation()
  history.back()
})

// Going forward from another site opens the floor.
window.addEventListener('pageshow', () => (history.state as Entry | null)?.isFloor && history.forward())
