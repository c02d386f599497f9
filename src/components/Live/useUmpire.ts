import { computed, onScopeDispose, reactive, ref, shallowRef, watch } from 'vue'
import { useStoredMatch } from './useStoredMatch'
import { vibrate } from '@/app/phone'
import { useRights } from '@/composables/useRights'
import {
  cancelTieBreak, decisions, courtEnds, finishSet, finishTiebreak, hasScore, pointActions, startTiebreak,
  type LiveMatchState, type PointAction,
} from '@/rules/liveMatch'
import type { SideIndex } from '@/rules/result'

/** Time in milliseconds for which an entered point stays highlighted. Ignores other taps until then: a double tap is one point. */
const highlightTime = 500

/** The umpire's actions on a match, and its current state. */
export function useUmpire(id: number, ended: () => void) {
  const { user } = useRights()
  const stored = useStoredMatch(id, { takenOver: () => forget(), ended })
  const { game, match, change, changeLocally } = stored

  /** The match before the last point or the end of a set, for undo. */
  const before = shallowRef<LiveMatchState>()
  /** The sides are swapped automatically after the games in which the players change ends. */
  const swich = ref(true)
  /** The umpire has swapped the sides by hand. */
  const switchSides = ref(false)
  const sides = shallowRef(courtEnds(match.value, false))
  let timer: ReturnType<typeof setTimeout> | undefined

  function forget() {
    clearTimeout(timer)
    before.value = undefined
  }
  onScopeDispose(forget)

  // Swaps the sides only after the highlight of a point is over: nothing must move under the finger.
  watch([match, swich, switchSides], () => {
    if (swich.value && !match.value.actionType) sides.value = courtEnds(match.value, switchSides.value)
  }, { flush: 'sync' })

  function unmark() {
    const isRally = match.value.activeTab === 2
    changeLocally({ ...match.value, actionType: '', activeTab: isRally ? 1 : match.value.activeTab })
  }

  function point(action: PointAction, side: SideIndex) {
    if (match.value.actionType) return
    vibrate('light')
    before.value = match.value
    change(pointActions[action](match.value, side))
    timer = setTimeout(unmark, highlightTime)
  }

  function undo() {
    if (!before.value) return
    const last = before.value
    forget()
    change({ ...last, actionType: '' })
  }

  return reactive({
    game,
    match,
    hasUnsavedPoints: stored.hasUnsavedPoints,
    isForbidden: stored.isForbidden,
    failure: stored.failure,
    sides,
    swich,
    hasScore: computed(() => hasScore(game.value?.result?.live_data)),
    canUndo: computed(() => before.value !== undefined),
    may: computed(() => decisions(match.value)),

    start: (sets: LiveMatchState['sets']) => stored.start({ ...match.value, sets, umpire: user.value!.id, activeTab: 0 }),
    finish: stored.finish,
    cancel: stored.cancel,
    load: stored.load,
    point,
    undo,
    /** Changes the step or the first server. Sent to the back end only with the next point. */
    choose: (more: Partial<LiveMatchState>) => changeLocally({ ...match.value, ...more }),
    set: (more: Partial<LiveMatchState>) => change({ ...match.value, ...more }),
    finishSet() {
      before.value = match.value
      change(finishSet(match.value))
    },
    startTiebreak: () => change(startTiebreak(match.value)),
    finishTiebreak: () => change(finishTiebreak(match.value)),
    cancelTieBreak: () => change(cancelTieBreak(match.value)),
    switchAutomatically() {
      swich.value = !swich.value
      change(match.value)
    },
    switchSidesPlayers: () => void (switchSides.value = !switchSides.value),
  })
}

export type Umpire = ReturnType<typeof useUmpire>
