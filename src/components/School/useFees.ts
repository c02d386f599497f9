import { useRecord } from '@/composables/useRecord'
import { Club } from '@/models/Club'
import { useClubStore } from '@/store/club'

/** What a user paid to the current club, the latest first. */
export function useFees(userId: () => number | undefined) {
  const club = useClubStore()
  return useRecord(
    () => (club.id ? userId() : undefined),
    id => new Club({ id: club.id }).payments().where('user', id).include('user', 'receiver', 'type').orderBy('-created_at').all(),
  )
}
