/*
 * Loads up to 100 trainers of the current club and offers them as records and as ids, both empty
 * lists until a record has loaded.
 */
import { computed } from 'vue'
import { useRecord } from '@/composables/useRecord'
import { User } from '@/models/User'
import { useClubStore } from '@/store/club'

/** The club's trainers, whose bookings reports count apart. */
export function useTrainers() {
  const club = useClubStore()
  const loaded = useRecord(() => club.id || undefined, id => User.where('is_trainer', true).where('club', id).limit(100).all())
  return { trainers: computed(() => loaded.record ?? []), trainerIds: computed(() => (loaded.record ?? []).map(({ id }) => id)) }
}
