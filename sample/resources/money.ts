/*
 * Handles the money of a club: payments for bookings, prepaid wallets with their transactions,
 * expense types and fees. A booking payment is either cash or drawn from the payee's wallet, and
 * the booking's paid state is worked out from its prices and the payments stored for it. Wallet
 * balances change through the shared wallet functions, which also take the note and the user
 * responsible. Fees stand apart from wallets and are recorded per player.
 */
import { splitEvenly } from '../booking'
import { moment } from '../clock'
import {
  administrators, anyOf, createdBetween, fail, idOf, idsOf, number, numberOrNull, publicRoutes, resource, routes, show, showAll, text,
  type Body, type Call, type Field, type Resource,
} from '../engine'
import { isSelfOrParent, isTrainer, person } from '../people'
import { changeBalance, paymentsOf, refund, roundToCents, walletOf } from '../wallets'
import { playerIdsOf, teams, users, wallets, type WalletRow } from '../tables/accounts'
import { bookings, type BookingRow } from '../tables/bookings'
import { bookingPayments, expenseTypes, fees, transactions, type BookingPaymentRow, type ExpenseTypeRow, type FeeRow, type TransactionRow } from '../tables/money'

/**
 * Rounds once, after adding, so that fractions left by floating point don't make a settled booking
 * look partly unpaid.
 */
const sum = (amounts: number[]) => roundToCents(amounts.reduce((total, amount) => total + amount, 0))

/**
 * Prices of all sides minus all payments: prices of 12 and 12 with one payment of 6 leave 18.
 * Overpayment gives a negative number.
 */
const unpaid = (booking: BookingRow) => sum([...booking.prices, ...paymentsOf(booking).map(payment => -payment.amount)])

export const showPayment = ({ id, user_id, amount, receiver_id, cash, note, payment_fiskal }: BookingPaymentRow) =>
  ({ id, user_id, amount, receiver_id, data: { cash, note, payment_fiskal } })

/** A player's share of the price of their side. */
function shareOf(booking: BookingRow, userId: number) {
  // If the player is on no side, the index is -1, the side and its players are undefined, and the
  // request ends in the 422 below. Otherwise the player's place in the team picks the matching
  // part of the split price.
  const side = booking.sides.findIndex(id => teams.get(id)?.players.includes(userId))
  const players = teams.get(booking.sides[side])?.players
  return players ? splitEvenly(booking.prices[side]!, players.length)[players.indexOf(userId)]! : fail(422, { hr: 'Ovaj igrač više nije u rezervaciji.', en: 'This player is no longer in the booking.' })
}

const noPlayer = { hr: 'Odaberite igrača.', en: 'Choose a player.' }
const noWallet = { hr: 'Ovaj igrač nema akontacijski račun u klubu.', en: 'This player has no prepaid account in the club.' }
const otherWallet = { hr: 'Ovaj račun pripada drugom igraču.', en: 'This account belongs to another player.' }
const noAmount = { hr: 'Upišite iznos.', en: 'Enter an amount.' }

/**
 * All checks come before the first write, so a refused payment changes neither the wallet nor the
 * booking. The order matters: the share can only be computed for someone in the booking, and the
 * wallet check needs the final amount.
 */
function pay(call: Call) {
  const booking = bookings.need(call.id('reservation_id'))
  if (booking.deleted_at) fail(409, { hr: 'Rezervacija je otkazana.', en: 'This booking is cancelled.' })
  const { body, me } = call
  const payee = users.get(idOf(body.player)) ?? fail(422, noPlayer, { player: [noPlayer] })
  const cash = body.cash === true || body.cash === 'true' || Number(body.cash) === 1
  const byStaff = call.isStaff(booking.club_id)
  // Staff may record cash and pay for others. Anyone else must be the payee, be on one of the
  // sides and use a wallet.
  if (!byStaff && (cash || payee.id !== me.id || !playerIdsOf(booking.sides).includes(me.id))) fail(403, { hr: 'Igrač plaća samo za sebe, sa svojeg računa.', en: 'Players pay for themselves, from their own account.' })
  // One payment per player and booking. After a refund the player can pay again only if the old
  // payment is no longer among the booking's payments.
  if (paymentsOf(booking).some(payment => payment.user_id === payee.id)) fail(422, { hr: 'Ovaj je igrač već platio.', en: 'This player has paid already.' })

  const open = unpaid(booking)
  // Capped at what is still open: a share of 10 with 4 left charges 4. With for_all the payee
  // covers the whole remainder.
  const amount = body.for_all ? open : Math.min(shareOf(booking, payee.id), open)
  // A booking whose total is 0 gets past this with an amount of 0, so free bookings can be marked
  // as paid.
  if (amount <= 0 && booking.total > 0) fail(422, { hr: 'Sve je već plaćeno.', en: 'Everything is paid already.' })
  const wallet = cash ? undefined : walletOf(payee.id, booking.club_id) ?? fail(422, noWallet)
  // Only players are held to their balance; staff can take a wallet below zero.
  if (wallet && !byStaff && wallet.amount < amount) fail(422, { hr: 'Na akontacijskom računu nema dovoljno novca.', en: 'There is not enough money on the prepaid account.' })

  const note = text(body, 'note', '') ?? ''
  if (wallet) changeBalance(wallet, -amount, note || 'Rezervacija terena', me.id)
  const payment = bookingPayments.add({
    reservation_id: booking.id,
    user_id: payee.id,
    amount,
    receiver_id: (byStaff && idOf(body.receiver_id)) || me.id,
    cash,
    note,
    payment_fiskal: String(body.payment_fiskal ?? '') || null,
    wallet_id: wallet?.id ?? null,
    created_at: moment(),
  })
  // Has to follow the adding of the payment, because unpaid reads the stored payments. A booking
  // already marked as paid stays so, even if an amount is still open.
  Object.assign(booking, { is_paid: booking.is_paid || unpaid(booking) <= 0, payment_user_id: me.id, payment_date: moment() })
  return showPayment(payment)
}

function reversePayment(call: Call) {
  const booking = bookings.need(call.id('reservation_id'))
  if (!call.isStaff(booking.club_id)) fail(403, 'nematePravoNaOvuRadnju')
  // Searched among this booking's payments only, so the ID of a payment for another booking gives
  // 404.
  const payment = paymentsOf(booking).find(({ id }) => id === call.id()) ?? fail(404, 'nemaPodataka')
  refund(payment, call.me.id)
  booking.is_paid = false
  // Payer and date stay while other payments remain or the booking has an invoice value.
  if (!paymentsOf(booking).length && booking.payment_invoice === null) Object.assign(booking, { payment_user_id: null, payment_date: null })
}

routes({
  'POST v2/reservation/:reservation_id/payment': pay,
  'DELETE v2/reservation/:reservation_id/payment/:id': reversePayment,
  'POST v2/stripe/intent': call => {
    if (!call.isOperator) fail(403, 'nematePravoNaOvuRadnju')
    return { client_secret: 'pi_sample_secret_sample' }
  },
})

/** The card payment service redirects the browser here, without a sign-in token. */
publicRoutes({ 'GET v2/stripe/return': () => new Response(null, { status: 302, headers: { Location: '/' } }) })

const mayReadWallet = (wallet: WalletRow, call: Call) => call.isMe(wallet.owner_id) || call.isStaff(wallet.club_id)

/**
 * Wallets and transactions include each other. The written type is needed because TypeScript can't
 * infer two constants from one another, and the functions read transactionResource only when
 * called, after it has been set.
 */
const walletResource: Resource<WalletRow> = resource<WalletRow>({
  paths: ['wallet'],
  table: wallets,
  include: {
    owner: wallet => person(wallet.owner_id),
    transactions: (wallet, call) =>
      showAll(transactionResource, transactions.where(({ wallet_id }) => wallet_id === wallet.id).sort(newestFirst), call),
  },
  readers: mayReadWallet,
  filter: { amount_less_than: value => wallet => wallet.amount < Number(value) },
})

/**
 * Rows with the same time are ordered by ID, higher first, which keeps the order stable for
 * transactions made at the same moment.
 */
const newestFirst = (a: TransactionRow, b: TransactionRow) =>
  (a.created_at === b.created_at ? b.id - a.id : a.created_at < b.created_at ? 1 : -1)
const walletFor = (transaction: TransactionRow) => wallets.need(transaction.wallet_id)

const transactionResource: Resource<TransactionRow> = resource<TransactionRow>({
  paths: ['wallet_transaction'],
  table: transactions,
  include: {
    user: transaction => person(transaction.user_id),
    wallet: (transaction, call) => show(walletResource, walletFor(transaction), call),
  },
  readers: (transaction, call) => mayReadWallet(walletFor(transaction), call),
  // With a club or wallet filter the rows are left for that filter to narrow; without either, the
  // list is limited to the current club.
  rows: call => transactions.where(row => Boolean(call.filters.club || call.filters.wallet) || walletFor(row).club_id === call.clubId),
  filter: {
    club: anyOf(row => walletFor(row).club_id),
    wallet: anyOf(row => row.wallet_id),
    amount_greater_than: value => row => row.amount > Number(value),
    amount_less_than: value => row => row.amount < Number(value),
    created_between: createdBetween,
  },
  // The total of the rows passed in, with withdrawals counted as negative amounts.
  meta: rows => ({ sum: sum(rows.map(row => row.amount)) }),

  may: { create: (_row, call) => call.isAdministrator(wallets.get(idOf(call.body.wallet))?.club_id) },
  fields: { note: text, amount: number },
  defaults: call => ({ wallet_id: 0, user_id: call.me.id, amount: 0, note: '', created_at: moment() }),
  // Changes the balance and returns the transaction from that, so save is not used. A missing
  // amount and 0 are both refused.
  create(_save, call) {
    const amount = numberOrNull(call.body, 'amount', undefined)
    if (!amount) return fail(422, noAmount, { amount: [noAmount] })
    const owner = users.get(idOf(call.body.player)) ?? fail(422, noPlayer, { player: [noPlayer] })
    // A wallet named in the request goes before the player's wallet in the current club. The next
    // check then makes sure it belongs to the chosen player.
    const existing = wallets.get(idOf(call.body.wallet)) ?? walletOf(owner.id, call.clubId)
    if (existing && existing.owner_id !== owner.id) fail(422, otherWallet, { wallet: [otherWallet] })
    if (!existing && amount < 0) fail(422, noWallet, { wallet: [noWallet] })
    // A new wallet starts at 0 and gets its money through changeBalance: a first deposit of 50
    // appears as a transaction of 50, not as an opening balance. Withdrawals never create a
    // wallet.
    const wallet = existing ?? wallets.add({ club_id: call.clubId, owner_id: owner.id, amount: 0 })
    return changeBalance(wallet, amount, text(call.body, 'note', '') ?? '', call.me.id)
  },
})

resource<ExpenseTypeRow>({
  paths: ['club/:club_id/expense'],
  table: expenseTypes,
  unpaged: true,
  order: 'id',
  may: { create: administrators },
  fields: { name: text, price: numberOrNull as Field<number> },
  required: ['name', 'price'],
  defaults: call => ({ club_id: call.clubId, name: '', price: 0 }),
})

const mayWriteFee = (fee: FeeRow, call: Call) => call.isAdministrator(fee.club_id) || isTrainer(call, fee.club_id)

/**
 * The list holds team IDs, which are resolved to their players: a team with players 3 and 4 yields
 * both. Unknown teams add nobody.
 */
const payees = (call: Call) => idsOf(call.body.playerList).flatMap(id => teams.get(id)?.players ?? [])
/**
 * A missing key gives undefined, while a value without a usable ID gives null, so leaving the type
 * out differs from clearing it.
 */
const feeType: Field<object | null> = (body, key) => {
  if (!(key in body)) return
  return idOf(body[key]) ? (body[key] as Body) : null
}

resource<FeeRow>({
  paths: ['club/:club_id/payment'],
  table: fees,
  show: ({ id, amount, created_at }) => ({ id, amount, date: created_at, created_at }),
  include: {
    user: fee => person(fee.user_id),
    receiver: fee => person(fee.receiver_id),
    type: fee => fee.type,
  },
  readers: (fee, call) => isSelfOrParent(call, fee.user_id) || mayWriteFee(fee, call),
  unpaged: true,
  filter: { user: anyOf(fee => fee.user_id), receiver: anyOf(fee => fee.receiver_id) },

  may: { create: mayWriteFee, update: mayWriteFee, delete: mayWriteFee },
  fields: { type: feeType },
  defaults: call => ({ club_id: call.clubId, user_id: 0, receiver_id: call.me.id, amount: 0, type: null, created_at: moment() }),
  // A price of 0 is accepted, since only null and undefined count as missing.
  check(_fee, { body }) {
    return {
      ...((numberOrNull(body, 'price', undefined) ?? null) === null && { price: [noAmount] }),
      ...(!idsOf(body.playerList).length && { playerList: [noPlayer] }),
    }
  },
  // Saves one fee per player, each with the full price: 20 for two players makes two fees of 20.
  // The first is returned as the created row.
  create(save, call) {
    const [first, ...others] = payees(call)
    const amount = number(call.body, 'price', 0) ?? 0
    const fee = save({ user_id: first ?? 0, amount })
    for (const user_id of others) save({ user_id, amount })
    return fee
  },
  // An update changes a single fee, so only the first player of the list is used; the others get
  // no fee.
  update(fee, save, call) {
    save({ user_id: payees(call)[0] ?? fee.user_id, amount: number(call.body, 'price', 0) ?? 0 })
  },
})
