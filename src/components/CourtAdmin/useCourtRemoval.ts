import { dayOf } from '@/app/dates'
import { t } from '@/app/i18n'
import { showError } from '@/composables/showError'
import { useRemoval } from '@/composables/useRemoval'
import { CourtReservation } from '@/models/CourtReservation'
import type { PlayingCourt } from '@/models/PlayingCourt'

/** Returns a warning with the number of upcoming bookings on the court, or undefined if there are none. */
export async function bookingsWarning({ id, name }: PlayingCourt) {
  const upcoming = (await CourtReservation.where('court', id).where('from', dayOf()).limit(1000).all()).filter(({ to }) => Date.parse(to) > Date.now())
  const trainings = upcoming.filter(({ type }) => type === 'school_group').length
  return upcoming.length ? `${name}. ${t('naTerenuJoPredstojiRezervacijeTreninzi', { bookings: upcoming.length - trainings, trainings })}` : undefined
}

/** Deletes a court after a confirmation. Calls `beforeLeaving` before it opens the list of courts. */
export function useCourtRemoval(beforeLeaving: () => void) {
  const { busy, remove } = useRemoval({
    question: 'potvrdomEteObrisatiTeren',
    success: 'Uspješno ste obrisali novi teren',
    failure: showError,
    next: () => {
      beforeLeaving()
      return '/admin/courts/'
    },
  })
  return {
    busy,
    remove: (court: PlayingCourt) =>
      remove({ title: court.name, delete: () => court.delete() }, { ask: () => bookingsWarning(court) }),
  }
}
