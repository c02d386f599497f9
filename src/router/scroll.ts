import type { RouterScrollBehavior } from 'vue-router'

let pageShown: (() => void) | undefined

/** The root view says so when the leaving page has faded out and the next one is about to appear. */
export const pageEnters = () => pageShown?.()

/** How long a page may take to grow by another piece. */
const patience = 5000
const usersMoves = ['wheel', 'touchstart', 'pointerdown', 'keydown']
/** Ends the way back to a place that is still under way. */
let stop = () => {}

/**
 * Back to a place in a page that is still loading: follows the page's end down, which makes lists load
 * on, until the place is there. The user's own move ends it.
 */
function returnTo(top: number) {
  let timer: ReturnType<typeof setTimeout> | undefined
  stop = () => {
    clearTimeout(timer)
    growth.disconnect()
    usersMoves.forEach(move => window.removeEventListener(move, stop))
  }
  const growth = new ResizeObserver(() => {
    window.scrollTo({ top, behavior: 'instant' })
    clearTimeout(timer)
    timer = setTimeout(stop, patience)
    if (window.scrollY >= top - 1) stop()
  })
  usersMoves.forEach(move => window.addEventListener(move, stop, { passive: true }))
  growth.observe(document.body)
}

export const scrollTarget: RouterScrollBehavior = async (to, from, saved) => {
  stop()
  // Only another path brings another page, and with it a transition to wait for.
  if (to.path !== from.path && from.matched.length) await new Promise<void>(done => (pageShown = done))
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
