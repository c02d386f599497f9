import { retryAsPageGrows } from './retryAsPageGrows'

/** Keyboard and screen readers go on here, also where Tab doesn't lead. */
export function focusOn(element: HTMLElement) {
  if (element.tabIndex < 0) element.tabIndex = -1
  element.focus({ preventScroll: true })
}

/** The first of them that is to be seen and says something takes the focus. */
export function focusFirst(page: Element, selector: string) {
  const target = [...page.querySelectorAll<HTMLElement>(selector)].find(element => element.innerText && element.getClientRects().length)
  if (target) focusOn(target)
  return target !== undefined
}

/**
 * Remembers where the keyboard is. The answer brings it back once nothing has the focus any more: to the same
 * element, to what is left around it when that has gone, or to the heading of what has taken the whole page's place.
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
    if (!left && around.at(-1)?.matches('main')) retryAsPageGrows(() => document.activeElement !== document.body || focusFirst(document.body, 'h1'))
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
