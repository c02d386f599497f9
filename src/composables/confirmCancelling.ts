import { showDate } from '@/app/dates'
import { t } from '@/app/i18n'
import { confirmAction } from './confirmAction'
import { showError } from './showError'
import { toast } from './toast'
import type { useChanges } from './useChanges'
import { CourtReservation } from '@/models/CourtReservation'
import { currency } from '@/app/money'
import { billTotal, paidTotal, walletTotal } from '@/rules/payment'

/** A receipt stands for the whole bill where no single payments were recorded. */
const receivedFor = (booking: CourtReservation) => paidTotal(booking) || (booking.payment_invoice === null ? 0 : billTotal(booking))

/** Asks before bookings are cancelled, and says which one it is and what was paid for them. They come with their payments; texts are message keys. */
export function confirmCancelling(bookings: readonly CourtReservation[], { title, subtitle = 'Jeste li sigurni?' }: { title?: string; subtitle?: string }) {
  const sum = (amountOf: (booking: CourtReservation) => number) => bookings.reduce((total, booking) => total + amountOf(booking), 0)
  const paid = sum(receivedFor)
  const [only, ...others] = bookings
  const which = only && !others.length && `${[only.court?.name, showDate(only.from, 'dddd, DD.MM. HH:mm')].filter(Boolean).join(', ')}.`
  const money = paid && t('plaenoNaAkontacijskeRauneVraaSe', { paid: currency(paid), back: currency(sum(walletTotal)) })
  return confirmAction({ title, subtitle: [which, money, t(subtitle)].filter(Boolean).join(' ') })
}

/** Asks the same of one booking as it stands by now, since others may have paid meanwhile, and cancels it. */
export async function cancelBooking(change: ReturnType<typeof useChanges>['change'], name: string, id: number, title: string) {
  let isWanted = false
  await change(name, async () => {
    const booking = await CourtReservation.include('payments').find(id)
    isWanted = await confirmCancelling([booking], { title })
    if (isWanted) await booking.delete()
  }, {
    failed: showError, state: () => CourtReservation.isCancelled(id), next: () => isWanted && toast.success('Uspješno ste otkazali rezervaciju'),
  })
}
