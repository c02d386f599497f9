import { toast } from './toast'
import { useRights } from './useRights'
import { useSave } from './useSave'
import { updateClubMembers } from '@/models/ClubMemberUpdate'
import { useAuthStore } from '@/store/auth'

/** Asks a club that confirms its members to take in the signed-in user. */
export function useMembershipRequest() {
  const auth = useAuthStore()
  const { user } = useRights()
  const { busy, save } = useSave()

  const request = (club: { id: number }) => save(async () => {
    await updateClubMembers({ member: [], applicant: [user.value!], blocked: [], club_id: club.id })
    toast.success('Uspješno ste poslali zatražili članstvo u klubu')
    await auth.refreshUser().catch(() => undefined)
  }, 'Došlo je do greške, pokušajte ponovno')

  return { busy, request }
}
