import { computed, inject, onBeforeUnmount, provide, shallowReactive, watch, type InjectionKey } from 'vue'

interface Turn {
  isReady: boolean
  /** What stands after it need not wait any longer. */
  over: boolean
}

const turnsOfPage: InjectionKey<Turn[]> = Symbol('turns')
const timeout = 8000

/** The page whose parts show in their order. */
export const provideTurns = () => provide(turnsOfPage, shallowReactive([]))

/**
 * Parts that load show in the order in which they stand, each once those above it are there or have nothing to show:
 * so none pushes away what somebody already reads. Whose turn it is shows that it loads. After a while the others go
 * on below it; what ends the page, `isLast`, waits for all.
 */
export function useTurn(isReady: () => boolean, isLast = false) {
  const turns = inject(turnsOfPage, shallowReactive([]))
  const mine: Turn = shallowReactive({ isReady: false, over: false })
  turns.push(mine)

  watch(isReady, ready => ready && Object.assign(mine, { isReady: true, over: true }), { immediate: true })
  const timer = setTimeout(() => (mine.over = true), timeout)
  onBeforeUnmount(() => {
    clearTimeout(timer)
    turns.splice(turns.indexOf(mine), 1)
  })
  return computed(() => turns.slice(0, turns.indexOf(mine)).every(turn => (isLast ? turn.isReady : turn.over)))
}
