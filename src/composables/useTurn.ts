import { computed, inject, onBeforeUnmount, provide, shallowReactive, watch, type InjectionKey } from 'vue'

interface Turn {
  isReady: boolean
  /** The parts below don't wait for this one any longer. */
  over: boolean
}

const turnsOfPage: InjectionKey<Turn[]> = Symbol('turns')
/** Milliseconds. After that, the parts below don't wait for a slow one. */
const timeout = 8000

/** Call this in a page, so that its parts appear in order. */
export const provideTurns = () => provide(turnsOfPage, shallowReactive([]))

/**
 * Shows the parts of a page from top to bottom, so that a late part doesn't move what the user already reads. `isReady`
 * returns whether this part has loaded. The result is true once all parts above have loaded or take too long: show the
 * part, or its loading state. With `isLast`, the part also waits for slow ones.
 */
export function useTurn(isReady: () => boolean, isLast = false) {
  const turns = inject(turnsOfPage, shallowReactive([]))
  const turn: Turn = shallowReactive({ isReady: false, over: false })
  turns.push(turn)

  watch(isReady, ready => ready && Object.assign(turn, { isReady: true, over: true }), { immediate: true })
  const timer = setTimeout(() => (turn.over = true), timeout)
  onBeforeUnmount(() => {
    clearTimeout(timer)
    turns.splice(turns.indexOf(turn), 1)
  })
  return computed(() => turns.slice(0, turns.indexOf(turn)).every(above => (isLast ? above.isReady : above.over)))
}
