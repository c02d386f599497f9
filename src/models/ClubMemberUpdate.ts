import { http } from '@/app/http'

interface Listed {
  id: number
}

/** Who stands how in a club from now on. What isn't listed stays. */
export interface ClubMemberUpdate {
  /** Confirmed, unblocked or taken in. */
  member?: Listed[]
  applicant?: Listed[]
  blocked?: Listed[]
  /** Become cashiers, or are none any more. */
  cashier?: Listed[]
  /** Leave the club. */
  delete?: Listed[]
  /** What the blocked ones read. */
  message?: string
  /** The current club when missing. */
  club_id?: number
}

export const updateClubMembers = (update: ClubMemberUpdate) => http.put('v2/club/member', update)
