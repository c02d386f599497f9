import { dayOf } from '@/app/dates'
import { t } from '@/app/i18n'
import { showError } from '@/composables/showError'
import { useRemoval } from '@/composables/useRemoval'
import { CourtReservation } from '@/models/CourtReservation'
import type { PlayingCourt } from '@/models/PlayingCourt'

/** The bookings that lose their court. */
async function stillToCome({ id, name }: PlayingCourt) {
  const coming = (await CourtReservation.where('court', id).where('from', dayOf()).limit(1000).all()).filter(({ to }) => Date.parse(to) > Date.now())
  const trainings = coming.filter(({ type }) => type === 'school_group').length
  return coming.length ? `${name}. ${t('naTerenuJoPredstojiRezervacijeTreninzi', { bookings: coming.length - trainings, trainings })}` : undefined
}

/** Deletes a court after a question. `leaving` is called before its page is left for the list. */
export function useCourtRemoval(leaving: () => void) {
  const { busy, remove } = useRemoval({
    question: 'potvrdomEteObrisatiTeren',
    success: 'Uspješno ste obrisali novi teren',
    failure: showError,
    next: () => {
      leaving()
      return '/admin/courts/'
    },
  })
  return { busy, remove: (court: PlayingCourt) => remove({ title: court.name, delete: () => court.delete() }, { ask: () => stillToCome(court) }) }
}
