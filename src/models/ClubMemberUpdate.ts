import { http } from '@/app/http'

interface UserId {
  id: number
}

/** New roles of users in a club, by role. Users that aren't listed keep theirs. */
export interface ClubMemberUpdate {
  /** New, confirmed or unblocked members. */
  member?: UserId[]
  applicant?: UserId[]
  blocked?: UserId[]
  /** Toggles the role: cashiers lose it, others get it. */
  cashier?: UserId[]
  /** Users to remove from the club. */
  delete?: UserId[]
  /** The reason that blocked users see. */
  message?: string
  /** Default: the current club. */
  club_id?: number
}

export const updateClubMembers = (update: ClubMemberUpdate) => http.put('v2/club/member', update)
