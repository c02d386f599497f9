import type { RouterScrollBehavior } from 'vue-router'

let pageShown: (() => void) | undefined

/** The root view says so when the leaving page has faded out and the next one is about to appear. */
export const pageEnters = () => pageShown?.()

export const scrollTarget: RouterScrollBehavior = async (to, from, saved) => {
  // Only another path brings another page, and with it a transition to wait for.
  if (to.path !== from.path && from.matched.length) await new Promise<void>(done => (pageShown = done))
  if (saved) return saved
  if (to.hash) {
    const target = document.getElementById(decodeURIComponent(to.hash.slice(1)))
    if (target) return { el: target, top: parseFloat(getComputedStyle(target).scrollMarginTop) || 0 }
  }
  return to.path === from.path ? false : { top: 0 }
}
