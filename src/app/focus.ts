/** Keyboard and screen readers go on here, also where Tab doesn't lead. */
export function focusOn(element: HTMLElement) {
  if (element.tabIndex < 0) element.tabIndex = -1
  element.focus({ preventScroll: true })
}

/**
 * Remembers where the keyboard is. The answer brings it back once nothing has the focus any more: to the same
 * element, or to what is left around it when that has gone.
 */
export function keepFocus() {
  const around: HTMLElement[] = []
  for (let element = document.activeElement; element instanceof HTMLElement && element !== document.body; element = element.parentElement) {
    around.push(element)
    if (element.matches('main, [role="dialog"]')) break
  }
  return () => {
    const left = around.find(({ isConnected }) => isConnected)
    if (left && document.activeElement === document.body) focusOn(left)
  }
}

let last: Element | undefined
let goOn = () => {}
document.addEventListener('focusin', ({ target }) => {
  last = target as Element
  goOn = keepFocus()
})

// A press may remove its own button: with a row that it has picked, for example.
new MutationObserver(() => {
  if (!last || last.isConnected) return
  last = undefined
  goOn()
}).observe(document, { childList: true, subtree: true })
