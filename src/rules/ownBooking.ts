import type { CourtReservation } from '@/models/CourtReservation'

type Sides = Pick<CourtReservation, 'players'>

const holds = (side: Sides['players'][number] | undefined, userId: number) => Boolean(side?.players.some(({ id }) => id === userId))

/** The first side booked: only it changes who plays and cancels. */
export const isBooker = ({ players }: Sides, userId: number) => holds(players[0], userId)

/** With or against whom a user plays. */
export const otherSides = ({ players }: Sides, userId: number) => players.filter(side => !holds(side, userId))
