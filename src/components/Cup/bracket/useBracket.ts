import { computed, ref, shallowReactive, shallowRef, watch } from 'vue'
import { toast } from '@/composables/toast'
import { useHistoryState } from '@/composables/useHistoryState'
import { retryOnline } from '@/composables/useOnline'
import type { Game } from '@/models/Game'
import type { Tournament } from '@/models/Tournament'
import { TournamentRound } from '@/models/TournamentRound'

/**
 * Loads the rounds of a tournament, one of which is shown. Keeps them, and loads the neighbours of the shown round in
 * advance, so that they open at once. Until a round has loaded, the previous one stays on the screen.
 */
export function useBracket(cup: () => Tournament | undefined) {
  const rounds = computed(() => cup()?.rounds ?? [])
  const gamesByRound = shallowReactive(new Map<number, Game[]>())
  /** The latest request for each round. Responses to earlier ones are ignored. */
  const latestRequests = new Map<number, symbol>()

  /** The selected round, counted from 0. */
  const activeTab = useHistoryState('round', 0)
  const tournamentRound = shallowRef<{ index: number; games: Game[] }>()
  const failed = ref(false)

  const gamesOf = (index: number) => gamesByRound.get(rounds.value[index]?.id ?? 0)
  const isLoading = computed(() => !gamesOf(activeTab.value) && !failed.value)

  async function load(index: number) {
    const id = rounds.value[index]?.id
    if (id === undefined) return
    const request = Symbol(id)
    latestRequests.set(id, request)
    const { games = [] } = await TournamentRound.include('games').find(id)
    if (latestRequests.get(id) === request) gamesByRound.set(id, games)
  }
  const loadAhead = (index: number) => !gamesOf(index) && load(index).catch(() => undefined)

  const hasFinalFailed = ref(false)
  const getTournamentFinals = () => load(rounds.value.length - 1).catch(() => void (hasFinalFailed.value = true))

  watch(() => gamesOf(activeTab.value), games => {
    if (games) tournamentRound.value = { index: activeTab.value, games }
  })

  async function getTournamentRound(index = activeTab.value) {
    activeTab.value = index
    failed.value = false
    try {
      await load(index)
      loadAhead(index + 1)
      loadAhead(index - 1)
    } catch {
      if (activeTab.value !== index || gamesOf(index)) return
      if (!tournamentRound.value) return void (failed.value = true)
      activeTab.value = tournamentRound.value.index
      toast.danger('Došlo je do greške, pokušajte ponovno')
    }
  }
  retryOnline(() => failed.value && getTournamentRound())

  watch(cup, () => {
    // The change may affect other rounds too: they load again when they open. The final stays until it has loaded again.
    const kept = [rounds.value[activeTab.value]?.id, rounds.value.at(-1)?.id]
    for (const id of gamesByRound.keys()) if (!kept.includes(id)) gamesByRound.delete(id)
    if (!rounds.value.length) return
    const last = rounds.value.length - 1
    getTournamentRound(Math.min(activeTab.value, last))
    if (activeTab.value !== last || !gamesOf(last)) getTournamentFinals()
  }, { immediate: true })

  return {
    activeTab,
    rounds,
    tournamentRound,
    isLoading,
    failed,
    tournamentFinals: computed(() => gamesOf(rounds.value.length - 1)?.[0]),
    /** The page leaves space for the final while it loads. */
    isFinalLoading: computed(() => rounds.value.length > 0 && !gamesOf(rounds.value.length - 1) && !hasFinalFailed.value),
    getTournamentRound,
    getTournamentFinals,
  }
}

export type Bracket = ReturnType<typeof useBracket>
