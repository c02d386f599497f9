/*
 * Loads a team by its id and derives the losses as total minus wins: 10 matches with 7 wins give
 * 3. Without statistics, the losses are 0.
 */
import { computed, watch } from 'vue'
import { toast } from '@/composables/toast'
import { useRecord } from '@/composables/useRecord'
import { Team } from '@/models/Team'

/** Loads a team with its statistics. Shows a message if this fails. */
export function useTeamStats(id: () => number | string) {
  const loaded = useRecord(id, key => Team.where('numbers_of_players', 1).params({ wins: true, stats: true }).find(key))
  // A 404 shows no message here; callers can tell it from `loaded.status`.
  watch(() => loaded.failed, failed => failed && loaded.status !== 404 && toast.danger('Došlo je do greške'))
  const stats = computed(() => loaded.record?.stats)
  const losses = computed(() => (stats.value ? stats.value.total.total - stats.value.stats.wins : 0))
  return { loaded, stats, losses }
}
