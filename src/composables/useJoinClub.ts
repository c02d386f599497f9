/*
 * Saves a user made of just the id and the club to join, then refreshes the signed-in user whether
 * or not that worked.
 */
import { useRights } from './useRights'
import { useSave } from './useSave'
import { User } from '@/models/User'
import { useAuthStore } from '@/store/auth'
import { useClubStore } from '@/store/club'

/** Makes the signed-in user a member of the current club. */
export function useJoinClub() {
  const auth = useAuthStore()
  const { user } = useRights()
  const club = useClubStore()
  const { busy, save } = useSave()

  // Needs a signed-in user. A failed refresh is swallowed, as it would otherwise turn a successful
  // save into a failure.
  const join = () => save(
    () => new User({ id: user.value!.id, newMember: club.id }).save().finally(() => auth.refreshUser().catch(() => undefined)),
    { done: 'Uspješno ste se prijavili u novi klub', failed: 'Došlo je do greške, pokušajte ponovno' },
  )

  return { busy, join }
}
