import { onScopeDispose, shallowReactive, watch, type ShallowReactive } from 'vue'
import { onWake } from './onWake'
import { useChannel } from './useChannel'
import { retryOnline } from './useOnline'
import { onConnectionError } from '@/app/realtime'
import { PlayingCourt } from '@/models/PlayingCourt'
import { keepUnchanged } from '@/rules/unchanged'
import { useClubStore } from '@/store/club'

export interface CourtDays {
  /** The courts with the slots of this day. Empty until they have loaded. */
  courts: PlayingCourt[]
  /** The previous day's courts with all slots free: a placeholder while the day loads. */
  outline: PlayingCourt[]
  /** The day is loading. Stays false for updates after other users' bookings. */
  loading: boolean
  /** The last request failed. Over loaded courts, only set after a second failure in a row. */
  failed: boolean
  reload: () => Promise<void>
}

const withFreeSlots = (court: PlayingCourt) => new PlayingCourt({
  ...court,
  parsed_reservations: Object.fromEntries(
    Object.keys(court.parsed_reservations).map(code => [code, { id: 0, time: Number(code), price: 0, players: [] }]),
  ),
})

/** Milliseconds before a failed request is repeated. */
const retryDelay = 5000

/**
 * Loads a day ("YYYY-MM-DD") of the club's active courts, and again after every booking. With `courtId`, loads only
 * that court, without live updates. Starts empty for another day.
 */
export function useCourtDays(date: () => string, courtId?: () => number | string): ShallowReactive<CourtDays> {
  const club = useClubStore()
  let lastRequest = 0
  /** A request is pending, or will be repeated soon. */
  let isLoading = false
  let reloaded = Promise.resolve()
  /** A booking was made during the request. */
  let isOutdated = false
  /** Failed requests in a row. */
  let failures = 0

  async function fetchCourts() {
    if (courtId) return [await PlayingCourt.query().params({ date: date() }).find(courtId())]
    // On a first visit, the club is still loading. Its id then starts another request. Without it, this one has failed.
    if (!club.id && !club.mustBeChosen) {
      await club.getId()
      throw new Error('The club is unknown')
    }
    return PlayingCourt.where('is_active', 1).where('club_id', club.id).params({ date: date() }).all()
  }

  /** Ends after its own response. When many members book at once, each request is followed by another one. */
  async function load() {
    const request = ++lastRequest
    isLoading = true
    isOutdated = false
    const courts = await fetchCourts().catch(() => undefined)
    if (request !== lastRequest) return
    if (courts) days.courts = keepUnchanged(days.courts, courts)
    failures = courts ? 0 : failures + 1
    // Not shown over loaded courts: the message would move them, and a tap would reach another one.
    const isFirstFailure = failures === 1 && days.courts.length > 0
    Object.assign(days, { loading: false, failed: failures > 0 && !isFirstFailure })
    if (isFirstFailure) {
      setTimeout(() => request === lastRequest && load(), retryDelay)
      return
    }
    isLoading = false
    if (isOutdated) load()
  }

  function reload() {
    Object.assign(days, { loading: true, failed: false })
    return (reloaded = load())
  }

  /** Loads the new bookings. Several bookings during a request cause only one more request. */
  function update() {
    if (isLoading) isOutdated = true
    else load()
  }

  const days: ShallowReactive<CourtDays> = shallowReactive({ courts: [], outline: [], loading: false, failed: false, reload })

  watch(() => [date(), courtId?.(), club.id], () => {
    const previous = days.courts.length ? days.courts : days.outline
    Object.assign(days, { courts: [], outline: previous.map(withFreeSlots) })
    reload()
  }, { immediate: true })

  if (!courtId) {
    useChannel(() => `courts.${club.id}.${date()}`, 'NewReservationCreated', update)
    onScopeDispose(onConnectionError(update))
  }
  retryOnline(() => days.failed && reload())
  onWake(async () => {
    // A new day is already loading.
    await (days.loading ? reloaded : load())
    return !failures
  })
  onScopeDispose(() => ++lastRequest)
  return days
}
