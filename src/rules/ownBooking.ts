import type { CourtReservation } from '@/models/CourtReservation'
import type { MembershipType } from '@/models/MembershipType'
import { mayCancel } from './booking'
import { clubTime } from './clubTime'

type Sides = Pick<CourtReservation, 'players'>

const holds = (side: Sides['players'][number] | undefined, userId: number) => Boolean(side?.players.some(({ id }) => id === userId))

/** The first side booked: only it changes who plays and cancels. */
export const isBooker = ({ players }: Sides, userId: number) => holds(players[0], userId)

/** With or against whom a user plays. */
export const otherSides = ({ players }: Sides, userId: number) => players.filter(side => !holds(side, userId))

export interface Canceller {
  isAdmin: boolean
  /** There the rules are those of the court's own club, which decides by itself. */
  isPortal?: boolean
  membership: Partial<MembershipType> | null | undefined
  /** Whether the club has types of membership at all. */
  hasMemberships: boolean
}

/** Without a membership nobody but an administrator cancels here. */
export const isCancelable = ({ from }: Pick<CourtReservation, 'from'>, { isAdmin, isPortal, membership, hasMemberships }: Canceller, now = clubTime()) =>
  isAdmin || (isPortal ? mayCancel(from, null, now) : hasMemberships && Boolean(membership) && mayCancel(from, membership, now))
