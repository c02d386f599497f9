const shortest = 60

const typed = 'input, textarea, select, [contenteditable]'

/** Whether a touch there moves something sideways by itself: what scrolls, or the mark in a text. */
function scrollsSideways(start: Element | null, end: Element) {
  if (start?.closest(typed)) return true
  for (let part = start; part && part !== end; part = part.parentElement) {
    if (part.scrollWidth > part.clientWidth && /auto|scroll/.test(getComputedStyle(part).overflowX)) return true
  }
  return false
}

/** Listeners for `v-on` that tell a finger's quick move to the left or right from scrolling. */
export function useSwipe({ left, right }: { left?: () => void; right?: () => void }) {
  let start: Touch | undefined

  return {
    touchstart(event: TouchEvent) {
      const isFree = event.touches.length === 1 && !scrollsSideways(event.target as Element, event.currentTarget as Element)
      start = isFree ? event.touches[0] : undefined
    },
    touchend({ changedTouches: [end] }: TouchEvent) {
      if (!start || !end) return
      const [x, y] = [end.clientX - start.clientX, end.clientY - start.clientY]
      start = undefined
      if (Math.abs(x) < shortest || Math.abs(x) < 2 * Math.abs(y)) return
      if (x < 0) left?.()
      else right?.()
    },
  }
}
