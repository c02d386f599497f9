/** Gives up after this many milliseconds without a change of the page. */
const timeout = 5000
const pending = new Set<() => void>()

/** Gives up all pending attempts, which may wait for a page that is still loading. */
export const stopRetrying = () => pending.forEach(end => end())
// The user scrolls or types: an attempt must not move the page any more.
for (const input of ['wheel', 'touchstart', 'pointerdown', 'keydown']) window.addEventListener(input, stopRetrying, { passive: true })

/** Calls `attempt` now and after each change of the page, until it returns true. For elements that haven't loaded yet. */
export function retryAsPageGrows(attempt: () => boolean) {
  let timer: ReturnType<typeof setTimeout> | undefined
  const run = () => {
    clearTimeout(timer)
    if (attempt()) end()
    else timer = setTimeout(end, timeout)
  }
  const [resizes, changes] = [new ResizeObserver(run), new MutationObserver(run)]
  const end = () => {
    clearTimeout(timer)
    resizes.disconnect()
    changes.disconnect()
    pending.delete(end)
  }
  pending.add(end)
  resizes.observe(document.body)
  changes.observe(document.body, { childList: true, subtree: true })
}
