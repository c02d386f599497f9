import { onScopeDispose, ref, shallowRef } from 'vue'
import { sendQueue } from './sendQueue'
import { failureStatus } from '@/app/http'
import { joined } from '@/app/realtime'
import { useChannel } from '@/composables/useChannel'
import { Game } from '@/models/Game'
import { MatchResult } from '@/models/MatchResult'
import { resumed, hasScore, newMatch, type LiveMatchState } from '@/rules/liveMatch'

/** Compares two states. The back end may return the fields in another order. */
const isSame = (...states: (object | null | undefined)[]) => {
  const [one, other] = states.map(state => JSON.stringify(Object.entries(state ?? {}).sort(([a], [b]) => (a < b ? -1 : 1))))
  return one === other
}

/**
 * Synchronises the umpire's match with the back end. Sends each change until it arrives. Loads changes by other
 * windows, unless this window has a newer one.
 */
export function useStoredMatch(id: number, { takenOver, ended }: { takenOver: () => void; ended: () => void }) {
  const game = shallowRef<Game>()
  /** The match couldn't be loaded, with the status of the response. */
  const failure = ref<{ status?: number }>()
  const match = shallowRef(newMatch())
  /** Another user scores this match. */
  const isForbidden = ref(false)
  /** The state that the back end has, or that is being sent. */
  let backEndState: LiveMatchState | null | undefined
  /** Counts changes, so that a response from before one can be recognised. */
  let changes = 0
  /** Another window changed the match while this one was sending. */
  let isOutdated = false

  const queue = sendQueue({
    async send() {
      backEndState = match.value
      merge(await new Game({ id }).saveLive(backEndState))
    },
    refused(error) {
      if (failureStatus(error) === 403) forbid()
      else load()
    },
    sent() {
      if (isOutdated) load()
    },
  })

  function merge(result: MatchResult) {
    game.value = new Game({ ...game.value, live: result.live, result: new MatchResult({ ...game.value?.result, ...result }) })
  }

  /** Changes the match in this window only. The back end gets the change together with the next one. */
  function changeLocally(next: LiveMatchState) {
    match.value = next
    changes++
    // Repeats a request that has failed.
    queue.flush()
  }

  function change(next: LiveMatchState) {
    match.value = next
    changes++
    queue.add()
  }

  function hasEnded({ result }: Game) {
    const before = game.value?.result
    return Boolean(before && (!result || (before.live === 1 && result.live !== 1)))
  }

  function forbid() {
    queue.close()
    isForbidden.value = true
  }

  async function load(): Promise<void> {
    const changesBefore = changes
    isOutdated = false
    const found = await Game.find(id).catch(error => void (failure.value = { status: failureStatus(error) }))
    if (!found || queue.isClosed()) return
    // A response from before a change, such as the start, can't show that the match has ended.
    if (changesBefore === changes && hasEnded(found)) {
      queue.close()
      return ended()
    }
    if (found.result?.verified) {
      queue.close()
      game.value = found
    } else if (queue.isBusy()) {
      isOutdated = true
    } else if (changesBefore !== changes) {
      return load()
    } else {
      takeOver(found)
    }
  }

  function takeOver(found: Game) {
    const stored = found.result?.live_data
    game.value = found
    if (!stored || isSame(stored, backEndState) || !(hasScore(stored) || hasScore(match.value))) return
    backEndState = stored
    match.value = resumed(stored)
    takenOver()
  }

  // This window's own changes come back as events too, some of them late.
  useChannel<{ game: Game }>(() => `live.${id}`, 'LiveResultUpdated', ({ game: { result } }) => {
    if (result?.live !== 1 || !isSame(result.live_data, backEndState)) load()
  })
  useChannel(() => `live.${id}`, joined, () => void (queue.hasFailed.value ? queue.flush() : load()))
  onScopeDispose(queue.close)

  async function start(state: LiveMatchState) {
    const result = await new Game({ id }).startLive(state).catch(error => {
      if (failureStatus(error) === 403) forbid()
      throw error
    })
    backEndState = state
    match.value = state
    changes++
    merge(result)
  }

  /** A request whose response was lost may have succeeded: loads the match to find out. */
  const confirmed = (work: Promise<unknown>, isDone: (result: MatchResult | null) => boolean) => work.catch(async error => {
    if (!isDone((await Game.find(id)).result)) throw error
  })

  /** Sends nothing more. If this fails, the match goes on. */
  async function end(remove?: MatchResult) {
    queue.close()
    try {
      await confirmed(new Game({ id }).endLive(), result => result?.live !== 1)
      merge(new MatchResult({ live: 0 }))
      if (remove) await confirmed(remove.delete(), result => !result)
    } catch (error) {
      queue.reopen()
      load()
      throw error
    }
  }

  /** Ends the match once the last points have arrived. */
  async function finish() {
    if (!await queue.flush()) throw new Error('The last points did not arrive')
    await end()
  }

  /** Ends the match and deletes its result. */
  async function cancel() {
    await queue.clear()
    await end(new MatchResult({ id: game.value?.result?.id }))
  }

  load()
  return { game, failure, match, hasUnsavedPoints: queue.hasFailed, isForbidden, load, change, changeLocally, start, finish, cancel }
}
