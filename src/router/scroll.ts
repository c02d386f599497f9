import type { RouterScrollBehavior } from 'vue-router'
import { focusOn } from '@/app/focus'

let pageShown: ((page: Element) => void) | undefined

/** The root view says so when the leaving page has faded out and the next one is about to appear. */
export const pageEnters = (page: Element) => pageShown?.(page)

/** How long a page may take to grow by another piece. */
const patience = 5000
/** Ends the searches under way in a page that is still loading. */
const searches = new Set<() => void>()
const stop = () => searches.forEach(end => end())
// The user's own move ends them too.
for (const move of ['wheel', 'touchstart', 'pointerdown', 'keydown']) window.addEventListener(move, stop, { passive: true })

/** Looks again with each piece that a page grows by, until what it looks for is there. */
function search(isFound: () => boolean) {
  let timer: ReturnType<typeof setTimeout> | undefined
  const look = () => {
    clearTimeout(timer)
    if (isFound()) end()
    else timer = setTimeout(end, patience)
  }
  const [growth, changes] = [new ResizeObserver(look), new MutationObserver(look)]
  const end = () => {
    clearTimeout(timer)
    growth.disconnect()
    changes.disconnect()
    searches.delete(end)
  }
  searches.add(end)
  growth.observe(document.body)
  changes.observe(document.body, { childList: true, subtree: true })
}

/** Back to a place in a page: follows its end down, which makes lists load on, until the place is there. */
const returnTo = (top: number) => search(() => {
  window.scrollTo({ top, behavior: 'instant' })
  return window.scrollY >= top - 1
})

/** The first of them that is to be seen and says something takes the focus. */
function focusFirst(page: Element, selector: string) {
  const target = [...page.querySelectorAll<HTMLElement>(selector)].find(element => element.innerText && element.getClientRects().length)
  if (target) focusOn(target)
  return target !== undefined
}

/** Keyboard and screen readers begin at a page's heading, unless the page has a place for them; back in a page, they go on at the link that led away. */
function placeFocus(page: Element, away?: unknown) {
  search(() => page.contains(document.activeElement) || focusFirst(page, 'h1'))
  if (typeof away === 'string') search(() => focusFirst(page, `a[href="${CSS.escape(away)}"]`))
}

export const scrollTarget: RouterScrollBehavior = async (to, from, saved) => {
  // A page that only completes its own address still loads.
  if (to.path !== from.path || saved) stop()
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
