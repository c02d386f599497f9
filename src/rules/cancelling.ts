import type { CourtReservation } from '@/models/CourtReservation'
import type { Membership } from './booking'
import { clubTime, momentOf } from '@/app/clubTime'

/** A start without a time zone is meant in UTC. */
const startOf = (from: string) => Date.parse(/(Z|[+-]\d\d:?\d\d)$/.test(from) ? from : `${from.replace(' ', 'T')}Z`)

/** On the courts' day: a player, while as many whole hours are left until the start as his membership asks for. */
export function mayCancel(from: string, membership: Membership, now = clubTime()) {
  const timeLeft = startOf(from) - momentOf(now).getTime()
  return timeLeft > 0 && Math.trunc(timeLeft / 3_600_000) >= (membership?.reservation_cancelable ?? 0)
}

export interface Canceller {
  isAdmin: boolean
  /** There the rules are those of the court's own club, which decides by itself. */
  isPortal?: boolean
  membership: Membership
  /** Whether the club has types of membership at all. */
  hasMemberships: boolean
}

/** On the start page and in a player's list of bookings: the same, but without a membership nobody but an administrator. */
export const isCancelable = ({ from }: Pick<CourtReservation, 'from'>, { isAdmin, isPortal, membership, hasMemberships }: Canceller, now = clubTime()) =>
  isAdmin || (isPortal ? mayCancel(from, null, now) : hasMemberships && Boolean(membership) && mayCancel(from, membership, now))

/** On a court's plain list: who booked, until five hours before the start by the club's clock, whatever his membership. */
export const isEarlyEnough = (start: number, now: Date) => now.getTime() + 5 * 3_600_000 < start
