import { showDate } from '@/app/dates'
import { t } from '@/app/i18n'
import { confirmAction } from './confirmAction'
import { showError } from './showError'
import { toast } from './toast'
import type { useChanges } from './useChanges'
import { CourtReservation } from '@/models/CourtReservation'
import { currency } from '@/app/money'
import { billTotal, paidTotal, walletTotal } from '@/rules/payment'

/** The amount paid for a booking. Without recorded payments, a receipt means that the whole bill was paid. */
const amountReceived = (booking: CourtReservation) => paidTotal(booking) || (booking.payment_invoice ? billTotal(booking) : 0)

/**
 * Asks before bookings are cancelled. Names a single booking or the number of bookings, and shows how much was paid.
 * The bookings must include their payments. Texts are message keys.
 */
export function confirmCancelling(bookings: readonly CourtReservation[], { title, subtitle = 'Jeste li sigurni?' }: { title?: string; subtitle?: string }) {
  const sum = (amountOf: (booking: CourtReservation) => number) => bookings.reduce((total, booking) => total + amountOf(booking), 0)
  const paid = sum(amountReceived)
  const [only] = bookings.length === 1 ? bookings : []
  const which = only
    ? [only.court?.name, showDate(only.from, 'dddd, DD.MM. HH:mm')].filter(Boolean).join(', ')
    : `${t('ukupnoRezervacija')}: ${bookings.length}`
  const money = paid && t('plaenoNaAkontacijskeRauneVraaSe', { paid: currency(paid), back: currency(sum(walletTotal)) })
  return confirmAction({ title, subtitle: [`${which}.`, money, t(subtitle)].filter(Boolean).join(' ') })
}

/** Cancels one booking after a confirmation. Loads it first: other players may have paid since. */
export async function cancelBooking(change: ReturnType<typeof useChanges>['change'], name: string, id: number, title: string) {
  let isConfirmed = false
  await change(name, async () => {
    const booking = await CourtReservation.include('payments').find(id)
    isConfirmed = await confirmCancelling([booking], { title })
    if (isConfirmed) await booking.delete()
  }, {
    failed: showError, state: () => CourtReservation.isCancelled(id), next: () => isConfirmed && toast.success('Uspješno ste otkazali rezervaciju'),
  })
}
