import { computed, ref } from 'vue'
import { useStage } from '@/components/Competition/useStage'
import { useManagers } from '@/components/Competition/useManagers'
import { useRecord } from '@/composables/useRecord'
import { useRights } from '@/composables/useRights'
import { League } from '@/models/League'
import { placeIn, playsFor, waitingIn } from '@/rules/league'
import { useUserCompetitionsStore } from '@/store/userCompetitions'

const includes = ['players', 'admins', 'groups', 'parent', 'child', 'groups.games', 'documents', 'thread', 'groups.thread']

/** A league under way as its page shows it: one of its cycles, and what the viewer has to do with it. */
export function useLeagueView(id: number) {
  const cycle = ref(id)
  const find = (shown: number) => League.include(...includes).find(shown)
  const state = useRecord(() => id, () => find(cycle.value))
  const known = useUserCompetitionsStore().competitions[id]
  // What the start page has listed shows until the answer comes.
  if (known && 'classification' in known) state.record ??= new League(known)

  // Another cycle shows under this address whatever its kind.
  useStage(() => state.record, ({ id: shown }) => shown !== id)

  const { user } = useRights()
  const managers = useManagers(() => state.record)
  const own = computed(() => placeIn(state.record, team => playsFor(team, user.value?.id)))
  const waiting = computed(() => (state.record ? waitingIn(state.record) : []))

  return {
    state,
    reload: state.reload,
    get league() { return state.record },
    get isOwnAdmin() { return managers.isOwnAdmin.value },
    get isClubAdmin() { return managers.isClubAdmin.value },
    get isManager() { return managers.isManager.value },
    /** The viewer's place, alone or in a pair. */
    get own() { return own.value },
    /** Competitors without a place. */
    get waiting() { return waiting.value },
    /** Another cycle shows under the same address. */
    async showCycle(other: number) {
      state.replace(await find(other))
      cycle.value = other
    },
  }
}

export type LeagueView = ReturnType<typeof useLeagueView>
