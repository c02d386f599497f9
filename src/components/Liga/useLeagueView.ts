import { computed, ref } from 'vue'
import { useStage } from '@/components/Competition/useStage'
import { useManagers } from '@/components/Competition/useManagers'
import { useRecord } from '@/composables/useRecord'
import { useRights } from '@/composables/useRights'
import { League } from '@/models/League'
import { findGroupRank, playsFor, competitorsWithoutGroup } from '@/rules/league'
import { useUserCompetitionsStore } from '@/store/userCompetitions'

const includes = ['players', 'admins', 'groups', 'parent', 'child', 'groups.games', 'documents', 'thread', 'groups.thread']

/** The state of a running league's page: the cycle that is shown, and the viewer's rights and rank in it. */
export function useLeagueView(id: number) {
  const cycle = ref(id)
  const find = (cycleId: number) => League.include(...includes).find(cycleId)
  const state = useRecord(() => id, () => find(cycle.value))
  const listed = useUserCompetitionsStore().competitions[id]
  // Shows the league as the start page has loaded it until the response arrives.
  if (listed && 'classification' in listed) state.record ??= new League(listed)

  // Another cycle stays on this page, whatever its status.
  useStage(() => state.record, ({ id: shown }) => shown !== id)

  const { user } = useRights()
  const managers = useManagers(() => state.record)
  const ownRank = computed(() => findGroupRank(state.record, team => playsFor(team, user.value?.id)))
  const waiting = computed(() => (state.record ? competitorsWithoutGroup(state.record) : []))

  return {
    state,
    reload: state.reload,
    get league() { return state.record },
    get isOwnAdmin() { return managers.isOwnAdmin.value },
    get isClubAdmin() { return managers.isClubAdmin.value },
    get isManager() { return managers.isManager.value },
    /** The viewer's rank, alone or in a pair. Undefined: no place in a group. */
    get ownRank() { return ownRank.value },
    /** Competitors without a place. */
    get waiting() { return waiting.value },
    /** Shows another cycle without changing the address. */
    async showCycle(cycleId: number) {
      state.replace(await find(cycleId))
      cycle.value = cycleId
    },
  }
}

export type LeagueView = ReturnType<typeof useLeagueView>
