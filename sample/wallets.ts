/*
 * Changes a wallet's balance together with its list of transactions, and refunds a booking's
 * payment by crediting the wallet it names and then deleting the payment.
 */
import { moment } from './clock'
import { wallets, type WalletRow } from './tables/accounts'
import type { BookingRow } from './tables/bookings'
import { bookingPayments, transactions, type BookingPaymentRow } from './tables/money'

export const walletOf = (userId: number, clubId: number) => wallets.first(wallet => wallet.owner_id === userId && wallet.club_id === clubId)

export const roundToCents = (amount: number) => Math.round(amount * 100) / 100

/** Adds a deposit, or a charge if the amount is negative. All changes of a balance go through this function. */
export function changeBalance(wallet: WalletRow, amount: number, note: string, userId: number) {
  // Rounding after the addition keeps binary fractions out of the balance: 0.1 + 0.2 is stored as
  // 0.3.
  wallet.amount = roundToCents(wallet.amount + amount)
  return transactions.add({ wallet_id: wallet.id, user_id: userId, amount: roundToCents(amount), note, created_at: moment() })
}

export const paymentsOf = (booking: BookingRow) => bookingPayments.where(payment => payment.reservation_id === booking.id)

export function refund(payment: BookingPaymentRow, userId: number) {
  const wallet = wallets.get(payment.wallet_id)
  // If no wallet is found, nothing is credited, but the payment is still removed.
  if (wallet) changeBalance(wallet, payment.amount, 'Povrat: rezervacija terena', userId)
  // From here on paymentsOf no longer returns it, so it isn't credited a second time.
  bookingPayments.remove(payment.id)
}
