import { computed, inject, onBeforeUnmount, provide, shallowReactive, watch, type InjectionKey } from 'vue'

interface Turn {
  /** What stands after it need not wait any longer. */
  over: boolean
}

const turnsOfPage: InjectionKey<Turn[]> = Symbol('turns')
const patience = 1500

/** The page whose parts show in their order. */
export const provideTurns = () => provide(turnsOfPage, shallowReactive([]))

/**
 * Parts that load show in the order in which they stand, each once those above it are there or have nothing to show:
 * so none pushes away what somebody already reads. A slow one is waited for a moment only.
 */
export function useTurn(isReady: () => boolean) {
  const turns = inject(turnsOfPage, shallowReactive([]))
  const mine: Turn = shallowReactive({ over: false })
  turns.push(mine)
  const end = () => void (mine.over = true)

  watch(isReady, ready => ready && end(), { immediate: true })
  const timer = setTimeout(end, patience)
  onBeforeUnmount(() => {
    clearTimeout(timer)
    turns.splice(turns.indexOf(mine), 1)
  })
  return computed(() => turns.slice(0, turns.indexOf(mine)).every(({ over }) => over))
}
