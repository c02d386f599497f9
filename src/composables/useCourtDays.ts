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
  /** The last request failed. The shown slots are still those of this day. */
  failed: boolean
  reload: () => Promise<void>
}

const withFreeSlots = (court: PlayingCourt) => new PlayingCourt({
  ...court,
  parsed_reservations: Object.fromEntries(
    Object.keys(court.parsed_reservations).map(code => [code, { id: 0, time: Number(code), price: 0, players: [] }]),
  ),
})

/**
 * Loads a day ("YYYY-MM-DD") of the club's active courts, and again after every booking. With `courtId`, loads only
 * that court, without live updates. Starts empty for another day.
 */
export function useCourtDays(date: () => string, courtId?: () => number | string): ShallowReactive<CourtDays> {
  const club = useClubStore()
  let lastRequest = 0
  let isLoading = false
  let reloaded = Promise.resolve()
  /** A booking was made during the request. */
  let isOutdated = false

  async function fetchCourts() {
    if (courtId) return [await PlayingCourt.query().params({ date: date() }).find(courtId())]
    return PlayingCourt.where('is_active', 1).where('club_id', club.id).params({ date: date() }).all()
  }

  async function load() {
    const request = ++lastRequest
    isLoading = true
    do {
      isOutdated = false
      const courts = await fetchCourts().catch(() => undefined)
      if (request !== lastRequest) return
      days.failed = !courts
      if (courts) days.courts = keepUnchanged(days.courts, courts)
    } while (isOutdated)
    isLoading = false
    days.loading = false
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
    const hasResponded = !days.failed
    // Shows no error over the loaded slots: `onWake` tries again soon.
    if (days.courts.length) days.failed = false
    return hasResponded
  })
  onScopeDispose(() => ++lastRequest)
  return days
}
