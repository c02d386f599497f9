import { t } from '@/app/i18n'
import { confirmAction } from './confirmAction'
import type { CourtReservation } from '@/models/CourtReservation'
import { currency } from '@/rules/money'
import { paidTotal, walletTotal } from '@/rules/payment'

/** Asks before bookings are cancelled, and says what was paid for them. They come with their payments; texts are message keys. */
export function confirmCancelling(bookings: readonly CourtReservation[], { title, subtitle = 'Jeste li sigurni?' }: { title?: string; subtitle?: string }) {
  const sum = (amountOf: (booking: CourtReservation) => number) => bookings.reduce((total, booking) => total + amountOf(booking), 0)
  const paid = sum(paidTotal)
  if (!paid) return confirmAction({ title, subtitle })
  const money = t('plaenoNaAkontacijskeRauneVraaSe', { paid: currency(paid), back: currency(sum(walletTotal)) })
  return confirmAction({ title, subtitle: `${money} ${t(subtitle)}` })
}
