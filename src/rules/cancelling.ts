import type { CourtReservation } from '@/models/CourtReservation'
import type { Membership } from './booking'
import { clubTime, momentOf } from '@/app/clubTime'

/** A start without a time zone is meant in UTC. */
const startOf = (from: string) => Date.parse(/(Z|[+-]\d\d:?\d\d)$/.test(from) ? from : `${from.replace(' ', 'T')}Z`)

/** Cancelling on the courts' day: allowed while the whole hours left until the start are at least those that the player's membership requires. */
export function isCancelableOnCourtDay(from: string, membership: Membership, now = clubTime()) {
  const timeLeft = startOf(from) - momentOf(now).getTime()
  return timeLeft > 0 && Math.trunc(timeLeft / 3_600_000) >= (membership?.reservation_cancelable ?? 0)
}

export interface Canceller {
  isAdmin: boolean
  /** The portal doesn't know the rules of the court's club. The back end checks them. */
  isPortal?: boolean
  membership: Membership
  /** Whether the club has any membership types. */
  hasMemberships: boolean
}

/** Cancelling on the start page and in a player's list of bookings: the same rule, but players need a membership. Administrators always can. */
export const isCancelable = ({ from }: Pick<CourtReservation, 'from'>, { isAdmin, isPortal, membership, hasMemberships }: Canceller, now = clubTime()) =>
  isAdmin || (isPortal ? isCancelableOnCourtDay(from, null, now) : hasMemberships && Boolean(membership) && isCancelableOnCourtDay(from, membership, now))

/** Milliseconds before the start. */
const courtPageLimit = 5 * 3_600_000

/** Cancelling on a court's own page: allowed until five hours before the start, with any membership. */
export const isCancelableOnCourtPage = (start: number, now: Date) => now.getTime() + courtPageLimit < start
