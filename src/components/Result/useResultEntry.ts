import { ref, shallowRef } from 'vue'
import { MatchResult } from '@/models/MatchResult'
import type { Surface } from '@/models/Surface'
import type { Team } from '@/models/Team'
import { finalScore, newScore } from '@/rules/scoreEntry'

/** The result that is being entered, and how it is stored. */
export function useResultEntry() {
  const created_at = new Date().toISOString()
  const players = shallowRef<Team[]>([])
  const score = shallowRef(newScore())
  const surface = shallowRef<Surface | Record<string, never>>({})
  /** The match of a competition, or the Elo league, that it counts for. */
  const counts = ref<{ game_id?: number; league_id?: number }>({})

  const record = () => ({ created_at, verified: null, points: 0, ...finalScore(score.value), surface: surface.value, players: players.value, ...counts.value })

  /** What was stored of this entry: it has the moment at which it began. */
  async function find() {
    const latest = await MatchResult.where('players', players.value.map(({ id }) => id).join(',')).limit(5).all()
    return latest.find(result => created_at.startsWith(result.created_at.slice(0, 19)))
  }

  const create = () => new MatchResult(record()).save()
  const correct = (id: number) => new MatchResult({ id, ...finalScore(score.value) }).save()

  return { players, score, surface, counts, record, find, create, correct }
}
