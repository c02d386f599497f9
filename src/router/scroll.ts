import type { RouterScrollBehavior } from 'vue-router'
import { focusFirst } from '@/app/focus'
import { retryAsPageGrows, stopRetrying } from '@/app/retryAsPageGrows'

let pageShown: ((page: Element) => void) | undefined

/** The root view says so when the leaving page has faded out and the next one is about to appear. */
export const pageEnters = (page: Element) => pageShown?.(page)

/** Back to a place in a page: follows its end down, which makes lists load on, until the place is there. */
const returnTo = (top: number) => retryAsPageGrows(() => {
  window.scrollTo({ top, behavior: 'instant' })
  return window.scrollY >= top - 1
})

/** Keyboard and screen readers begin at a page's heading, unless the page has a place for them; back in a page, they go on at the link that led away. */
function placeFocus(page: Element, away?: unknown) {
  retryAsPageGrows(() => page.contains(document.activeElement) || focusFirst(page, 'h1'))
  if (typeof away === 'string') retryAsPageGrows(() => focusFirst(page, `a[href="${CSS.escape(away)}"]`))
}

export const scrollTarget: RouterScrollBehavior = async (to, from, saved) => {
  // The back button has closed a part of the page, which scrolls by itself.
  if (saved && from.matched.length && to.fullPath === from.fullPath) return false
  // A page that only completes its own address still loads.
  if (to.path !== from.path || saved) stopRetrying()
  // Only another path brings another page, and with it a transition to wait for.
  if (to.path !== from.path && from.matched.length) {
    const page = await new Promise<Element>(done => (pageShown = done))
    placeFocus(page, saved && history.state?.forward)
  }
  if (saved) {
    returnTo(saved.top)
    return false
  }
  if (to.hash) {
    const target = document.getElementById(decodeURIComponent(to.hash.slice(1)))
    if (target) return { el: target, top: parseFloat(getComputedStyle(target).scrollMarginTop) || 0 }
  }
  return to.path === from.path ? false : { top: 0 }
}
