/*
 * Writes the wallet transactions and the membership and other fees of club 1. Transactions are
 * worked out backwards from balances that already exist, so that each wallet's list adds up to its
 * balance. Booking payments are read for this, so wallets and bookings must be complete before it
 * runs. Fees stand apart from the wallets and need the membership types and the training groups.
 */
import { hoursFromNow, moment, onDay } from '../clock'
import { account, wallets } from '../tables/accounts'
import { membershipTypes } from '../tables/clubs'
import { bookingPayments, expenseTypes, fees, transactions } from '../tables/money'
import { trainingGroups } from '../tables/school'
import { memberIds } from './accounts'
import { membership } from './clubs'
import { group } from './school'

const notes = ['Rezervacija terena', 'Rezervacija terena', 'Loptice', 'Rasvjeta']

/** A year of deposits and charges. The amount of the first one makes the sum equal to the balance. */
function seedHistory(walletId: number, balance: number, count: number) {
  // Every fifth amount is a deposit of 40, the others are charges of 7 to 10. For a count of 40
  // these 39 amounts add up to 8, so a balance of 50 makes the first one 42.
  const later = Array.from({ length: count - 1 }, (_, i) => (i % 5 === 4 ? 40 : -(7 + (i % 4))))
  const amounts = [balance - later.reduce((sum, amount) => sum + amount, 0), ...later]
  for (const [i, amount] of amounts.entries()) {
    transactions.add({
      wallet_id: walletId,
      user_id: amount > 0 || i % 3 === 0 ? account.cashier : account.member,
      amount,
      note: amount > 0 ? 'Uplata na račun' : notes[i % 4]!,
      created_at: moment(hoursFromNow(-26 - (count - 1 - i) * 24 * 10.7)),
    })
  }
}

/** Adds transactions to all wallets. Their sum is the balance. */
function seedTransactions() {
  const add = (wallet_id: number, amount: number, note: string, created_at: string) =>
    transactions.add({ wallet_id, user_id: account.cashier, amount, note, created_at })
  for (const wallet of wallets.rows) {
    if (wallet.owner_id === account.member) {
      seedHistory(wallet.id, wallet.amount, 40)
      continue
    }
    const payments = bookingPayments.where(payment => payment.wallet_id === wallet.id)
    // Adding the payments back gives the balance before them: 20 now, after payments of 12 and 8,
    // means 40 at the start.
    const before = wallet.amount + payments.reduce((sum, payment) => sum + payment.amount, 0)
    // Nothing is written for zero, and a negative start is noted as a charge. The wallet id shifts
    // the date, so wallets do not all start on the same day.
    if (before) add(wallet.id, before, before > 0 ? 'Uplata na račun' : notes[wallet.id % 4]!, moment(onDay(-10 - wallet.id, 17)))
    for (const { amount, created_at } of payments) add(wallet.id, -amount, notes[0]!, created_at)
  }
}

function seedFees() {
  const locker = expenseTypes.add({ club_id: 1, name: 'Ormarić u svlačionici', price: 25 })
  const camp = expenseTypes.add({ club_id: 1, name: 'Ljetni kamp', price: 90 })
  const year = membershipTypes.need(membership.year)
  const [pupil] = trainingGroups.need(group.a).pupils
  const add = (user_id: number, amount: number, type: object | null, daysAgo: number) =>
    fees.add({ club_id: 1, user_id, receiver_id: account.admin, amount, type, created_at: moment(onDay(-daysAgo, 11)) })
  add(account.member, 60, year, 120)
  add(account.member, 15, null, 40)
  add(account.member, 25, locker, 12)
  add(pupil!, 90, camp, 150)
  add(pupil!, 45, null, 20)
  // Twelve members paid the yearly fee, the first 30 and the last 129 days ago.
  for (const [i, id] of memberIds.slice(8, 20).entries()) add(id, 60, year, 30 + 9 * i)
}

export function seedMoney() {
  seedTransactions()
  seedFees()
}
