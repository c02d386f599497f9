import { onScopeDispose, shallowReactive, watch, type ShallowReactive } from 'vue'
import { onWake } from './onWake'
import { useChannel } from './useChannel'
import { retryOnline } from './useOnline'
import { onConnectionError } from '@/app/realtime'
import { PlayingCourt } from '@/models/PlayingCourt'
import { keepUnchanged } from '@/rules/unchanged'
import { useClubStore } from '@/store/club'

export interface CourtDays {
  /** The courts with their slots of the day asked for; none until those are there. */
  courts: PlayingCourt[]
  /** What was shown before, with every slot free: the shape of a day that is still on its way. */
  outline: PlayingCourt[]
  /** The day was asked for and is not there yet; what others book comes without a word. */
  loading: boolean
  /** The last answer did not come. Slots that are there are of the right day all the same. */
  failed: boolean
  reload: () => Promise<void>
}

const emptied = (court: PlayingCourt) => new PlayingCourt({
  ...court,
  parsed_reservations: Object.fromEntries(Object.keys(court.parsed_reservations).map(code => [code, { id: 0, time: Number(code), price: 0, players: [] }])),
})

/**
 * A day ("YYYY-MM-DD") of the club's active courts, which follows every booking that anybody makes, or of
 * one court by its id. Another day starts empty: its slots are never those of the day before.
 */
export function useCourtDays(date: () => string, courtId?: () => number | string): ShallowReactive<CourtDays> {
  const club = useClubStore()
  let current = 0
  let isAsking = false
  let again = false

  async function ask() {
    if (courtId) return [await PlayingCourt.query().params({ date: date() }).find(courtId())]
    return PlayingCourt.where('is_active', 1).where('club_id', club.id).params({ date: date() }).all()
  }

  async function load() {
    const mine = ++current
    isAsking = true
    do {
      again = false
      const courts = await ask().catch(() => undefined)
      if (mine !== current) return
      days.failed = !courts
      if (courts) days.courts = keepUnchanged(days.courts, courts)
    } while (again)
    isAsking = false
    days.loading = false
  }

  function reload() {
    Object.assign(days, { loading: true, failed: false })
    return load()
  }

  /** However many bookings come at once, one question follows the one under way. */
  function follow() {
    if (isAsking) again = true
    else load()
  }

  const days: ShallowReactive<CourtDays> = shallowReactive({ courts: [], outline: [], loading: false, failed: false, reload })

  watch(() => [date(), courtId?.(), club.id], () => {
    const known = days.courts.length ? days.courts : days.outline
    Object.assign(days, { courts: [], outline: known.map(emptied) })
    reload()
  }, { immediate: true })

  if (!courtId) {
    useChannel(() => `courts.${club.id}.${date()}`, 'NewReservationCreated', follow)
    onScopeDispose(onConnectionError(follow))
  }
  retryOnline(() => days.failed && reload())
  onWake(async () => {
    if (days.loading) return true
    await load()
    const hasCome = !days.failed
    // The slots stay, and are loaded again soon.
    if (days.courts.length) days.failed = false
    return hasCome
  })
  onScopeDispose(() => ++current)
  return days
}
