import { computed, onScopeDispose, reactive, ref, shallowRef, watch } from 'vue'
import { useStoredMatch } from './useStoredMatch'
import { vibrate } from '@/app/phone'
import { screenChanged } from '@/app/taps'
import { useRights } from '@/composables/useRights'
import {
  cancelTieBreak, decisions, ends, finishSet, finishTiebreak, isUnderWay, pointActions, startTiebreak,
  type LiveMatchState, type PointAction,
} from '@/rules/liveMatch'
import type { SideIndex } from '@/rules/result'

/** How long an entered point stays marked. Until then no other is taken: a second tap means the same one. */
const marked = 500

/** What an umpire does with a match, point by point. */
export function useUmpire(id: number, ended: () => void) {
  const { user } = useRights()
  const stored = useStoredMatch(id, { takenOver: () => forget(), ended })
  const { game, match, change } = stored

  /** The match before the last point or the end of a set. */
  const before = shallowRef<LiveMatchState>()
  const swich = ref(true)
  /** The umpire has turned the sides round himself. */
  const switchSides = ref(false)
  const sides = shallowRef(ends(match.value, false))
  let timer: ReturnType<typeof setTimeout> | undefined

  function forget() {
    clearTimeout(timer)
    before.value = undefined
  }
  onScopeDispose(forget)

  // Nothing moves under the finger while a point is marked.
  watch([match, swich, switchSides], () => {
    if (swich.value && !match.value.actionType) sides.value = ends(match.value, switchSides.value)
  }, { flush: 'sync' })

  function unmark() {
    const isRally = match.value.activeTab === 2
    change({ ...match.value, actionType: '', activeTab: isRally ? 1 : match.value.activeTab }, false)
  }

  function point(action: PointAction, side: SideIndex) {
    if (match.value.actionType) return
    vibrate('light')
    before.value = match.value
    change(pointActions[action](match.value, side))
    timer = setTimeout(unmark, marked)
  }

  function undo() {
    if (!before.value) return
    const last = before.value
    forget()
    change({ ...last, actionType: '' })
  }

  /** Other buttons take the place of the one that was pressed: a second tap must not reach them. */
  function decide(next: LiveMatchState) {
    screenChanged()
    change(next)
  }

  return reactive({
    game,
    match,
    isCutOff: stored.isCutOff,
    isForbidden: stored.isForbidden,
    failure: stored.failure,
    sides,
    swich,
    isUnderWay: computed(() => isUnderWay(game.value?.result?.live_data)),
    canUndo: computed(() => before.value !== undefined),
    may: computed(() => decisions(match.value)),

    start: (sets: LiveMatchState['sets']) => stored.start({ ...match.value, sets, umpire: user.value!.id, activeTab: 0 }),
    finish: stored.finish,
    cancel: stored.cancel,
    load: stored.load,
    point,
    undo,
    /** Steps and the first server are the umpire's own matter until the next point. */
    choose(more: Partial<LiveMatchState>) {
      screenChanged()
      change({ ...match.value, ...more }, false)
    },
    set: (more: Partial<LiveMatchState>) => change({ ...match.value, ...more }),
    finishSet() {
      before.value = match.value
      decide(finishSet(match.value))
    },
    startTiebreak: () => decide(startTiebreak(match.value)),
    finishTiebreak: () => decide(finishTiebreak(match.value)),
    cancelTieBreak: () => decide(cancelTieBreak(match.value)),
    switchAutomatically() {
      swich.value = !swich.value
      change(match.value)
    },
    switchSidesPlayers: () => void (switchSides.value = !switchSides.value),
  })
}

export type Umpire = ReturnType<typeof useUmpire>
