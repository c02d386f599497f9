/** Pixels. */
const minDistance = 60

const fields = 'input, textarea, select, [contenteditable]'

/** Whether a sideways touch scrolls an element between `start` and `end`, or moves the cursor in a field. */
function scrollsSideways(start: Element | null, end: Element) {
  if (start?.closest(fields)) return true
  for (let part = start; part && part !== end; part = part.parentElement) {
    if (part.scrollWidth > part.clientWidth && /auto|scroll/.test(getComputedStyle(part).overflowX)) return true
  }
  return false
}

/** Returns listeners for `v-on` that recognise a swipe to the left or right, and ignore scrolling. */
export function useSwipe({ left, right }: { left?: () => void; right?: () => void }) {
  /** Copied from the `Touch`, which older iPhones change during the touch. */
  let start: { x: number; y: number } | undefined

  return {
    touchstart(event: TouchEvent) {
      const { clientX: x, clientY: y } = event.touches[0]!
      const maySwipe = event.touches.length === 1 && !scrollsSideways(event.target as Element, event.currentTarget as Element)
      start = maySwipe ? { x, y } : undefined
    },
    touchend({ changedTouches: [end] }: TouchEvent) {
      if (!start || !end) return
      const [x, y] = [end.clientX - start.x, end.clientY - start.y]
      start = undefined
      if (Math.abs(x) < minDistance || Math.abs(x) < 2 * Math.abs(y)) return
      if (x < 0) left?.()
      else right?.()
    },
  }
}
