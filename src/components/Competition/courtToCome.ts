import { dayOf } from '@/app/dates'
import type { Game } from '@/models/Game'

/** Where a match will be played. A booking whose day has passed without a result counts as none: the match gets another. */
export const courtToCome = ({ reservation }: Pick<Game, 'reservation'>) =>
  (reservation && dayOf(reservation.from) >= dayOf() ? reservation : null)
