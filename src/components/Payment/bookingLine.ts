import { showDate } from '@/app/dates'
import type { CourtReservation } from '@/models/CourtReservation'

/** "Court 2, 14.05, 18.00 — 19.00h" */
export const bookingLine = ({ court, from, to }: Pick<CourtReservation, 'court' | 'from' | 'to'>) =>
  [court?.name, showDate(from, 'DD.MM'), `${showDate(from, 'HH.mm')} — ${showDate(to, 'HH.mm')}h`].filter(Boolean).join(', ')
