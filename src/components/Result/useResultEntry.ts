import { ref, shallowRef } from 'vue'
import { MatchResult } from '@/models/MatchResult'
import type { Surface } from '@/models/Surface'
import type { Team } from '@/models/Team'
import { finalScore, newScore } from '@/rules/scoreEntry'

/** Holds the result that is being entered, and saves it. */
export function useResultEntry() {
  const created_at = new Date().toISOString()
  const players = shallowRef<Team[]>([])
  const score = shallowRef(newScore())
  const surface = shallowRef<Surface | Record<string, never>>({})
  /** The match of a competition, or the Elo league, that the result counts for. */
  const countsFor = ref<{ game_id?: number; league_id?: number }>({})

  const record = () => ({
    created_at,
    verified: null,
    points: 0,
    ...finalScore(score.value),
    surface: surface.value,
    players: players.value,
    ...countsFor.value,
  })

  /** Finds the newest result of the two sides. Uses the id, not the time: the back end corrects the time of a device with a wrong clock. */
  async function findNewest() {
    const latest = await MatchResult.where('players', players.value.map(({ id }) => id).join(',')).limit(5).all()
    return latest.sort((a, b) => b.id - a.id)[0]
  }

  const create = () => new MatchResult(record()).save()
  const correct = (id: number) => new MatchResult({ id, ...finalScore(score.value) }).save()

  return { players, score, surface, countsFor, record, findNewest, create, correct }
}
