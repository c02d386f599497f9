/** How long a page may take to grow by another piece. */
const timeout = 5000
const searches = new Set<() => void>()
/** Ends the searches under way in a page that is still loading. */
export const stopSearching = () => searches.forEach(end => end())
// The user's own move ends them too.
for (const move of ['wheel', 'touchstart', 'pointerdown', 'keydown']) window.addEventListener(move, stopSearching, { passive: true })

/** Looks again with each piece that a page grows by, until what it looks for is there. */
export function search(isFound: () => boolean) {
  let timer: ReturnType<typeof setTimeout> | undefined
  const look = () => {
    clearTimeout(timer)
    if (isFound()) end()
    else timer = setTimeout(end, timeout)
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
