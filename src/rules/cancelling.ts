import type { CourtReservation } from '@/models/CourtReservation'
import type { Membership } from './booking'
import { clubTime, momentOf } from '@/app/clubTime'

// Each screen has its own rule on purpose, and the back end decides in the end:
// - /courts: `isCancelableOnCourtDay` for players, `staffActions` in slotActions.ts for staff.
// - The start page and all lists of bookings: `isCancelable`.
// - A court's own page, /courts/reservation/3: `isCancelableOnCourtPage`.
// On the club's own host, only trainers and staff can cancel a training. On other hosts, the user's role isn't known.

/** The start in milliseconds. Without a time zone it is in UTC. */
const startOf = (from: string) => Date.parse(/(Z|[+-]\d\d:?\d\d)$/.test(from) ? from : `${from.replace(' ', 'T')}Z`)

/** Whether a player can cancel on the day view of the courts: the membership sets how many whole hours must be left until the start. */
export function isCancelableOnCourtDay(from: string, membership: Membership, now = clubTime()) {
  const timeLeft = startOf(from) - momentOf(now).getTime()
  return timeLeft > 0 && Math.trunc(timeLeft / 3_600_000) >= (membership?.reservation_cancelable ?? 0)
}

export interface Canceller {
  isAdmin: boolean
  /** Whether the user can cancel trainings. Former trainers can't, although they are still on their old ones. */
  isTrainerOrStaff: boolean
  /** The portal doesn't know the rules of the court's club. The back end checks them. */
  isPortal?: boolean
  membership: Membership
  /** Whether the club has any membership types. */
  hasMemberships: boolean
}

/** The same for the start page and lists of bookings, where players also need a membership. Administrators can always cancel. */
export function isCancelable({ from, type }: Pick<CourtReservation, 'from' | 'type'>, canceller: Canceller, now = clubTime()) {
  const { isAdmin, isTrainerOrStaff, isPortal, membership, hasMemberships } = canceller
  if (isAdmin) return true
  if (isPortal) return isCancelableOnCourtDay(from, null, now)
  if (type === 'school_group' && !isTrainerOrStaff) return false
  return hasMemberships && Boolean(membership?.id) && isCancelableOnCourtDay(from, membership, now)
}

/** Five hours, in milliseconds. */
const courtPageLimit = 5 * 3_600_000

/** Whether a player can cancel on a court's own page: until five hours before the start, with any membership. */
export const isCancelableOnCourtPage = (start: number, now: Date) => now.getTime() + courtPageLimit < start
