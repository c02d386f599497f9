import { sayWhy } from '@/composables/sayWhy'
import { useRemoval } from '@/composables/useRemoval'
import type { PlayingCourt } from '@/models/PlayingCourt'

/** Deletes a court after a question. `leaving` is called before its page is left for the list. */
export function useCourtRemoval(leaving: () => void) {
  const { busy, remove } = useRemoval({
    question: 'potvrdomEteObrisatiTeren',
    success: 'Uspješno ste obrisali novi teren',
    failure: sayWhy,
    next: () => {
      leaving()
      return '/admin/courts/'
    },
  })
  return { busy, remove: (court: PlayingCourt) => remove({ title: court.name, delete: () => court.delete() }) }
}
