/*
 * Submits the signed-in user as the sole applicant to the given club, leaving the member and
 * blocked lists empty, and refreshes that user afterwards.
 */
import { useRights } from './useRights'
import { useSave } from './useSave'
import { updateClubMembers } from '@/models/ClubMemberUpdate'
import { useAuthStore } from '@/store/auth'

/** Applies for membership of a club that confirms its members. */
export function useMembershipRequest() {
  const auth = useAuthStore()
  const { user } = useRights()
  const { busy, save } = useSave()

  const request = (club: { id: number }) => save(() => updateClubMembers({
    member: [],
    applicant: [user.value!],
    blocked: [],
    club_id: club.id,
  }), {
    done: 'Uspješno ste poslali zatražili članstvo u klubu',
    failed: 'Došlo je do greške, pokušajte ponovno',
    // The application has been stored by now, so a failed refresh is ignored.
    next: () => auth.refreshUser().catch(() => undefined),
  })

  return { busy, request }
}
