import { onScopeDispose, ref, shallowRef } from 'vue'
import { failureStatus, isRefusal } from '@/app/http'
import { joined } from '@/app/realtime'
import { useChannel } from '@/composables/useChannel'
import { Game } from '@/models/Game'
import { MatchResult } from '@/models/MatchResult'
import { continued, isUnderWay, newMatch, type LiveMatchState } from '@/rules/liveMatch'

const retryAfter = 3000

/** The same whatever the order in which the back end keeps the fields. */
const isSame = (...states: (object | null | undefined)[]) => {
  const [one, other] = states.map(state => JSON.stringify(Object.entries(state ?? {}).sort(([a], [b]) => (a < b ? -1 : 1))))
  return one === other
}

/**
 * The umpire's copy of a match and the back end's, kept alike. Changes go out one after the other, so that none
 * overtakes a newer one, and again until they arrive. What another window of the match does is taken over, unless
 * something here is newer.
 */
export function useStoredMatch(id: number, { takenOver, ended }: { takenOver: () => void; ended: () => void }) {
  const game = shallowRef<Game>()
  /** Why there is no match to show. */
  const failure = ref<{ status?: number }>()
  const match = shallowRef(newMatch())
  /** The last change did not arrive yet. */
  const isCutOff = ref(false)
  /** Somebody else scores this match. */
  const isForbidden = ref(false)
  /** What the back end has, or gets at this moment. */
  let known: LiveMatchState | null | undefined
  let changes = 0
  let isBehind = false
  /** Somebody else's change came while one's own was on its way. */
  let isOutdated = false
  let isDone = false
  let sending: Promise<boolean> | undefined
  let retry: ReturnType<typeof setTimeout> | undefined

  function keep(result: MatchResult) {
    game.value = new Game({ ...game.value, live: result.live, result: new MatchResult({ ...game.value?.result, ...result }) })
  }

  async function sendAll() {
    clearTimeout(retry)
    try {
      while (isBehind && !isDone) {
        isBehind = false
        known = match.value
        keep(await new Game({ id }).keepLive(known))
      }
      isCutOff.value = false
      return true
    } catch (error) {
      isBehind = isCutOff.value = true
      if (failureStatus(error) === 403) forbid()
      else if (isRefusal(error)) look()
      else retry = setTimeout(send, retryAfter)
      return false
    } finally {
      sending = undefined
      if (isOutdated && !isBehind) look()
    }
  }

  /** Answers whether the back end has everything. */
  function send() {
    if (isBehind && !isDone) sending ??= sendAll()
    return sending ?? Promise.resolve(!isBehind)
  }

  /** `isWaiting`: the back end is to know; other changes go along with the next one that is. */
  function change(next: LiveMatchState, isWaiting = true) {
    match.value = next
    changes++
    isBehind ||= isWaiting
    send()
  }

  function hasEnded({ result }: Game) {
    const before = game.value?.result
    return Boolean(before && (!result || (before.live === 1 && result.live !== 1)))
  }

  /** What has not arrived is of no use any more. */
  function giveUp() {
    isDone = true
    isCutOff.value = false
  }

  function forbid() {
    giveUp()
    isForbidden.value = true
  }

  async function look(): Promise<void> {
    const seen = changes
    isOutdated = false
    const found = await Game.find(id).catch(error => void (failure.value = { status: failureStatus(error) }))
    if (!found || isDone) return
    // An answer may be older than what has been stored since, such as the start.
    if (seen === changes && hasEnded(found)) {
      giveUp()
      return ended()
    }
    if (found.result?.verified) {
      giveUp()
      game.value = found
    } else if (isBehind || sending) isOutdated = true
    else if (seen !== changes) return look()
    else take(found)
  }

  function take(found: Game) {
    const stored = found.result?.live_data
    game.value = found
    if (!stored || isSame(stored, known) || !(isUnderWay(stored) || isUnderWay(match.value))) return
    known = stored
    match.value = continued(stored)
    takenOver()
  }

  // One's own changes come back too, some of them late.
  useChannel<{ game: Game }>(() => `live.${id}`, 'LiveResultUpdated', ({ game: { result } }) => {
    if (result?.live !== 1 || !isSame(result.live_data, known)) look()
  })
  useChannel(() => `live.${id}`, joined, () => void (isBehind ? send() : look()))
  onScopeDispose(() => {
    clearTimeout(retry)
    isDone = true
  })

  async function start(state: LiveMatchState) {
    const result = await new Game({ id }).startLive(state).catch(error => {
      if (failureStatus(error) === 403) forbid()
      throw error
    })
    match.value = known = state
    changes++
    keep(result)
  }

  /** What got no answer may be done all the same. */
  const sure = (work: Promise<unknown>, stands: (result: MatchResult | null) => boolean) => work.catch(async error => {
    if (!stands((await Game.find(id)).result)) throw error
  })

  /** From here on nothing goes out; if this fails, the match goes on. */
  async function end(remove?: MatchResult) {
    isDone = true
    try {
      await sure(new Game({ id }).endLive(), result => result?.live !== 1)
      keep(new MatchResult({ live: 0 }))
      if (remove) await sure(remove.delete(), result => !result)
    } catch (error) {
      isDone = false
      look()
      throw error
    }
  }

  /** The back end gets the last points first. */
  async function finish() {
    if (!await send()) throw new Error('The last points did not arrive')
    await end()
  }

  /** Ends it without a result. */
  async function cancel() {
    isBehind = isCutOff.value = false
    await sending
    await end(new MatchResult({ id: game.value?.result?.id }))
  }

  look()
  return { game, failure, match, isCutOff, isForbidden, look, change, start, finish, cancel }
}
