import { onScopeDispose, ref, watch } from 'vue'
import { useChannel } from './useChannel'
import { useRecord, type RecordState } from './useRecord'
import { onResume } from '@/app/phone'
import { joined } from '@/app/realtime'
import type { Game } from '@/models/Game'
import { MatchResult } from '@/models/MatchResult'
import { User } from '@/models/User'

/** Replaces the result with every point while the match is scored live. Returns the name of the match's channel. */
export function followMatch(result: Pick<RecordState<MatchResult>, 'record' | 'reload' | 'replace'>) {
  /** Stays set when the umpire ends the match: they may continue it. */
  const channel = ref<string>()
  watch(() => result.record, record => {
    if (record?.live === 1) channel.value = `live.${record.game_id}`
  }, { immediate: true })
  useChannel<{ game: Game }>(() => channel.value, 'LiveResultUpdated', ({ game }) => game.result && result.replace(new MatchResult(game.result)))

  /** Reloads after the end of a match. An umpire who abandons a match deletes its result, without an event. */
  let timers: ReturnType<typeof setTimeout>[] = []
  watch(() => result.record?.live, (live, before) => {
    if (before === 1 && live === 0) timers = [2, 10, 60].map(seconds => setTimeout(result.reload, seconds * 1000))
  })
  onScopeDispose(() => timers.forEach(clearTimeout))
  return channel
}

/**
 * Returns whether a card shows its match with `<LiveResult>`: from the first live score on, also after the end. If a
 * reloaded list replaced the final card, an open question or dialog of that card would have no effect.
 */
export function useLiveCard(isLive: () => boolean) {
  const isFollowed = ref(false)
  watch(isLive, live => (isFollowed.value ||= live), { immediate: true })
  return isFollowed
}

/** Loads a result and its umpire. Follows every point while the match is scored live, also after a lost connection. */
export function useLiveResult(id: number | string) {
  const result = useRecord(() => id, () => MatchResult.find(id))
  const umpire = useRecord(() => result.record?.live_data?.umpire ?? undefined, id => User.find(id))
  const channel = followMatch(result)

  function catchUp() {
    if (channel.value || result.failed) result.reload()
  }
  useChannel(() => channel.value, joined, catchUp)
  const resumed = onResume(catchUp)
  onScopeDispose(() => resumed.then(stop => stop()))

  return { result, umpire }
}
