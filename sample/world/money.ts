/*
 * Holds the money tables and fills them with transactions and fees that fit data already present.
 * Balances come first: the wallets and booking payments are read, and transactions are worked out
 * backwards so that they add up to each balance. Wallets, payments, membership types and training
 * groups must therefore be filled earlier. Fees are recorded separately and change no wallet.
 */
import { hoursFromNow, moment, onDay } from '../clock'
import { Table, type Row } from '../engine/table'
import { account, memberIds, wallets } from './accounts'
import { membership, membershipTypes } from './clubs'
import { group, trainingGroups } from './school'

/** One payee's payment of a booking. */
export interface BookingPaymentRow extends Row {
  reservation_id: number
  user_id: number
  amount: number
  receiver_id: number
  cash: boolean
  note: string | null
  payment_fiskal: string | null
  /** The wallet it was taken from. */
  wallet_id: number | null
  created_at: string
}

/**
 * A positive amount is a deposit, a negative one a charge.
 */
export interface TransactionRow extends Row {
  wallet_id: number
  /** Who recorded it. */
  user_id: number
  amount: number
  note: string
  created_at: string
}

export interface ExpenseTypeRow extends Row {
  club_id: number
  name: string
  price: number
}

export interface FeeRow extends Row {
  club_id: number
  user_id: number
  receiver_id: number
  amount: number
  /** The membership or expense it was recorded for, as it was then; their ids may collide. */
  type: object | null
  created_at: string
}

export const bookingPayments = new Table<BookingPaymentRow>()
export const transactions = new Table<TransactionRow>()
export const expenseTypes = new Table<ExpenseTypeRow>()
export const fees = new Table<FeeRow>()

const notes = ['Rezervacija terena', 'Rezervacija terena', 'Loptice', 'Rasvjeta']

/** A year of deposits and charges, whose first deposit makes up the balance. */
function fillHistory(walletId: number, balance: number, count: number) {
  // Every fifth entry is a deposit of 40, the others are charges of 7 to 10. With a count of 40,
  // the 39 later entries come to 280 - 272 = 8, so the first one is the balance less 8.
  const later = Array.from({ length: count - 1 }, (_, i) => (i % 5 === 4 ? 40 : -(7 + (i % 4))))
  const amounts = [balance - later.reduce((sum, amount) => sum + amount, 0), ...later]
  for (const [i, amount] of amounts.entries()) {
    // Entries run from oldest to newest, 10.7 days apart: the last is 26 hours old, the first of
    // 40 about 418 days. The cashier records deposits and every third entry, the member the other
    // charges.
    transactions.add({
      wallet_id: walletId,
      user_id: amount > 0 || i % 3 === 0 ? account.cashier : account.member,
      amount,
      note: amount > 0 ? 'Uplata na račun' : notes[i % 4]!,
      created_at: moment(hoursFromNow(-26 - (count - 1 - i) * 24 * 10.7)),
    })
  }
}

/** Every balance is the sum of its transactions. */
function fillTransactions() {
  // Writes to the table directly, because the wallet already has its final amount; changeBalance
  // would alter it again.
  const add = (wallet_id: number, amount: number, note: string, created_at: string) =>
    transactions.add({ wallet_id, user_id: account.cashier, amount, note, created_at })
  for (const wallet of wallets.rows) {
    if (wallet.owner_id === account.member) {
      // This wallet's booking payments get no entries of their own, as the made-up history already
      // ends at its balance.
      fillHistory(wallet.id, wallet.amount, 40)
      continue
    }
    const payments = bookingPayments.where(payment => payment.wallet_id === wallet.id)
    // The balance before the payments were taken: with 30 left after payments of 12 and 8, it
    // opens with 50, then come -12 and -8. An opening of zero gets no entry.
    const before = wallet.amount + payments.reduce((sum, payment) => sum + payment.amount, 0)
    if (before) add(wallet.id, before, before > 0 ? 'Uplata na račun' : notes[wallet.id % 4]!, moment(onDay(-10 - wallet.id, 17)))
    for (const { amount, created_at } of payments) add(wallet.id, -amount, notes[0]!, created_at)
  }
}

function fillFees() {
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
  // Twelve members, their fees 9 days apart, from 30 to 129 days ago.
  for (const [i, id] of memberIds.slice(8, 20).entries()) add(id, 60, year, 30 + 9 * i)
}

export function fillMoney() {
  fillTransactions()
  fillFees()
}
