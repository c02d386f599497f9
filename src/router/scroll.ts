import type { RouterScrollBehavior } from 'vue-router'
import { focusFirst } from '@/app/focus'
import { retryAsPageGrows, stopRetrying } from '@/app/retryAsPageGrows'
import { screenChanged } from '@/app/taps'

let pageShown: ((page: Element) => void) | undefined

/** Called by the root view when the previous page has faded out and the next one is about to appear. */
export function pageEnters(page: Element) {
  screenChanged()
  pageShown?.(page)
}

/** Restores a scroll position. While the page is too short, scrolls to its end, so that lists load more rows. */
const scrollBackTo = (top: number) => retryAsPageGrows(() => {
  window.scrollTo({ top, behavior: 'instant' })
  return window.scrollY >= top - 1
})

/**
 * Focuses the page's heading, unless the page sets the focus itself. After going back, focuses the link to `leftPage`.
 */
function moveFocus(page: Element, leftPage?: unknown) {
  retryAsPageGrows(() => page.contains(document.activeElement) || focusFirst(page, 'h1'))
  if (typeof leftPage === 'string') retryAsPageGrows(() => focusFirst(page, `a[href="${CSS.escape(leftPage)}"]`))
}

export const scrollTarget: RouterScrollBehavior = async (to, from, saved) => {
  // The back button has only closed a part of the page. The page sets its own scroll position.
  if (saved && from.matched.length && to.fullPath === from.fullPath) return false
  // The same path: a page has only changed its query, and may still be loading.
  if (to.path !== from.path || saved) stopRetrying()
  // Another path opens another page, which appears after a transition.
  if (to.path !== from.path && from.matched.length) {
    const page = await new Promise<Element>(done => (pageShown = done))
    moveFocus(page, saved && history.state?.forward)
  }
  if (saved) {
    scrollBackTo(saved.top)
    return false
  }
  if (to.hash) {
    const target = document.getElementById(decodeURIComponent(to.hash.slice(1)))
    if (target) return { el: target, top: parseFloat(getComputedStyle(target).scrollMarginTop) || 0 }
  }
  return to.path === from.path ? false : { top: 0 }
}
