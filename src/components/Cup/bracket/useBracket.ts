import { computed, ref, shallowReactive, shallowRef, watch } from 'vue'
import { toast } from '@/composables/toast'
import { useHistoryState } from '@/composables/useHistoryState'
import { retryOnline } from '@/composables/useOnline'
import type { Game } from '@/models/Game'
import type { Tournament } from '@/models/Tournament'
import { TournamentRound } from '@/models/TournamentRound'

/**
 * The rounds of a tournament, one of which is shown. Its neighbours come ahead of time and each round stays, so that a
 * move shows the next one at once; until an unknown one is there, the last keeps its place.
 */
export function useBracket(cup: () => Tournament | undefined) {
  const rounds = computed(() => cup()?.rounds ?? [])
  const known = shallowReactive(new Map<number, Game[]>())
  /** The last question about a round: an answer to an earlier one is dropped. */
  const questions = new Map<number, symbol>()

  /** The round that was chosen, counted from 0. */
  const activeTab = useHistoryState('round', 0)
  const tournamentRound = shallowRef<{ index: number; games: Game[] }>()
  const failed = ref(false)

  const gamesOf = (index: number) => known.get(rounds.value[index]?.id ?? 0)
  const isLoading = computed(() => !gamesOf(activeTab.value) && !failed.value)

  async function load(index: number) {
    const id = rounds.value[index]?.id
    if (id === undefined) return
    const question = Symbol(id)
    questions.set(id, question)
    const { games = [] } = await TournamentRound.include('games').find(id)
    if (questions.get(id) === question) known.set(id, games)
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
    // Whatever changed may have changed other rounds too.
    const shown = rounds.value[activeTab.value]?.id
    for (const id of known.keys()) if (id !== shown) known.delete(id)
    if (!rounds.value.length) return
    getTournamentRound(Math.min(activeTab.value, rounds.value.length - 1))
    if (!gamesOf(rounds.value.length - 1)) getTournamentFinals()
  }, { immediate: true })

  return {
    activeTab,
    rounds,
    tournamentRound,
    isLoading,
    failed,
    tournamentFinals: computed(() => gamesOf(rounds.value.length - 1)?.[0]),
    /** It is on its way: its place is kept. */
    isFinalComing: computed(() => rounds.value.length > 0 && !gamesOf(rounds.value.length - 1) && !hasFinalFailed.value),
    getTournamentRound,
    getTournamentFinals,
  }
}

export type Bracket = ReturnType<typeof useBracket>
