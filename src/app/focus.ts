import { retryAsPageGrows } from './retryAsPageGrows'

/** Moves the focus to an element, also to one that Tab doesn't reach, such as a heading. */
export function focusOn(element: HTMLElement) {
  if (element.tabIndex < 0) element.tabIndex = -1
  element.focus({ preventScroll: true })
}

/** Focuses the first matching element that is visible and has text. Returns whether there is one. */
export function focusFirst(page: Element, selector: string) {
  const target = [...page.querySelectorAll<HTMLElement>(selector)].find(element => element.innerText && element.getClientRects().length)
  if (target) focusOn(target)
  return target !== undefined
}

/** The button or link that was just pressed. Safari doesn't focus it, but at most an element around it. */
let pressed: Element | null = null
document.addEventListener('click', ({ target }) => (pressed = (target as Element).closest('button, a')), { capture: true })

/**
 * Remembers the focused element. Returns a function that restores the focus if no other element has it: on the same
 * element, on the nearest one around it that still exists, or on the heading of a new page.
 */
export function keepFocus() {
  const around: HTMLElement[] = []
  const focused = document.activeElement
  const start = focused?.contains(pressed) ? pressed : focused
  for (let element = start; element instanceof HTMLElement && element !== document.body; element = element.parentElement) {
    around.push(element)
    if (element.matches('main, [role="dialog"]')) break
  }
  return () => {
    const remaining = around.find(({ isConnected }) => isConnected)
    if (remaining && document.activeElement === document.body) focusOn(remaining)
    if (!remaining && around.at(-1)?.matches('main')) retryAsPageGrows(() => document.activeElement !== document.body || focusFirst(document.body, 'h1'))
  }
}

let lastFocused: Element | undefined
let restoreFocus = () => {}
document.addEventListener('focusin', ({ target }) => {
  pressed = null
  lastFocused = target as Element
  restoreFocus = keepFocus()
})

// Restores the focus when its element is removed, such as a button that deletes its own row.
new MutationObserver(() => {
  if (!lastFocused || lastFocused.isConnected) return
  lastFocused = undefined
  restoreFocus()
}).observe(document, { childList: true, subtree: true })
