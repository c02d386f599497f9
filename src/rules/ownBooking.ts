import type { CourtReservation } from '@/models/CourtReservation'

type Sides = Pick<CourtReservation, 'players'>

const includes = (side: Sides['players'][number] | undefined, userId: number) => Boolean(side?.players.some(({ id }) => id === userId))

/** Whether the user belongs to the first side, which made the booking. On the start page and /reservation, only that side can change it. */
export const isBooker = ({ players }: Sides, userId: number) => includes(players[0], userId)

/** The sides without the user: their partners or opponents. */
export const otherSides = ({ players }: Sides, userId: number) => players.filter(side => !includes(side, userId))
