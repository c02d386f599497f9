import type { BookedPlayer, CourtReservation } from '@/models/CourtReservation'
import type { PaymentBody, ReservationPayment } from '@/models/ReservationPayment'
import type { WalletBalance } from '@/models/User'

/** The fields of a booking that payments depend on: players, prices and payments. */
export type Bill = Pick<CourtReservation, 'players' | 'prices' | 'payments'>

const sum = (amounts: readonly number[]) => Math.round(amounts.reduce((total, amount) => total + amount, 0) * 100) / 100

const sideOf = ({ players }: Bill, userId: number) => players.findIndex(team => team.players.some(({ id }) => id === userId))

/** All players, in the order of the sides. */
export const payersOf = (bill: Bill) => bill.players.flatMap(team => team.players)

export const billTotal = (bill: Bill) => sum(bill.prices)

export const paidTotal = (bill: Bill) => sum((bill.payments ?? []).map(({ amount }) => amount))

/** The total paid from wallets. It is refunded if the booking is cancelled. */
export const walletTotal = (bill: Bill) => sum((bill.payments ?? []).filter(({ data }) => !data.cash).map(({ amount }) => amount))

export const openAmount = (bill: Bill) => Math.max(0, sum([billTotal(bill), -paidTotal(bill)]))

export const paymentOf = (bill: Bill, userId: number) => bill.payments?.find(payment => payment.user_id === userId)

/** Payments by players who have left the booking. */
export const strayPayments = (bill: Bill) => {
  const players = new Set(payersOf(bill).map(({ id }) => id))
  return (bill.payments ?? []).filter(payment => !players.has(payment.user_id))
}

const stateOf = ({ players, prices, payments = [] }: Bill) =>
  JSON.stringify([players.map(side => side.players.map(({ id }) => id)), prices, payments.map(({ id }) => id)])

/** Whether players, prices and payments are still those that the user saw. */
export const isSameBill = (shown: Bill, stored: Bill) => stateOf(shown) === stateOf(stored)

export const unpaidPayers = (bill: Bill) => payersOf(bill).filter(({ id }) => !paymentOf(bill, id))

/** Whether some players have paid and others haven't. */
export const isPartlyPaid = (bill: Bill) => Boolean(bill.payments?.length) && unpaidPayers(bill).length > 0

/** The price for a player's side. */
export const sidePrice = (bill: Bill, userId: number) => bill.prices[sideOf(bill, userId)] ?? 0

/** Divides a price into equal parts. The first parts get the remaining cents. */
function evenParts(price: number, count: number) {
  const cents = Math.round(price * 100)
  return Array.from({ length: count }, (_, i) => (Math.floor(cents / count) + (i < cents % count ? 1 : 0)) / 100)
}

/** The amount that one player pays. The members of a pair share the price for their side. */
export function ownPart(bill: Bill, userId: number) {
  const members = bill.players[sideOf(bill, userId)]?.players ?? []
  return evenParts(sidePrice(bill, userId), members.length)[members.findIndex(({ id }) => id === userId)] ?? 0
}

/**
 * The amount for each player, and its calculation: `together` is the total if all players paid the same price, `count`
 * the number of players.
 */
export function breakdown(bill: Bill) {
  const { length: count } = payersOf(bill)
  return bill.players.flatMap(({ players }) => players.map(payer => ({
    payer, part: ownPart(bill, payer.id), count, together: Math.round((sidePrice(bill, payer.id) / players.length) * count),
  })))
}

/** The user's wallet in a club. Users have one in each club, and it pays only there. */
export const walletIn = (clubId: number, user: { wallets?: WalletBalance[] }) => user.wallets?.find(wallet => wallet.club_id === clubId)

export interface Charge {
  /** The players who pay. */
  payees: readonly BookedPlayer[]
  /** True: the one chosen player pays for all. */
  forAll: boolean
  cash: boolean
  note: string
  receipt: string | null
}

/** The amount that the chosen players pay now. */
export function chargeAmount(bill: Bill, { payees, forAll }: Pick<Charge, 'payees' | 'forAll'>) {
  const open = openAmount(bill)
  return forAll ? open : Math.min(open, sum(payees.map(({ id }) => ownPart(bill, id))))
}

/** The request bodies with which staff record payments, one for each player who pays. */
export const chargeBodies = (
  bill: Bill,
  { payees, forAll, cash, note, receipt }: Charge,
  clubId: number,
  receiver_id: number,
): PaymentBody[] => payees.map(payee => ({
  player: { ...payee, price: sidePrice(bill, payee.id) },
  wallet: walletIn(clubId, payee),
  receiver_id,
  buyer: payee,
  cash,
  for_all: forAll,
  note,
  payment_fiskal: receipt || null,
}))

/** Whether the booking contains the payment. Checked after a lost response. */
export const isRecorded = (bill: Bill, { player, cash }: PaymentBody, receiverId: number) =>
  Boolean(bill.payments?.some(payment => payment.user_id === player.id && payment.receiver_id === receiverId && payment.data.cash === cash))

export const isReversed = (bill: Bill, { id }: ReservationPayment) => !bill.payments?.some(payment => payment.id === id)

const plainNumber = new Intl.NumberFormat('de-DE', { useGrouping: 'always' as never })
const cents = new Intl.NumberFormat('de-DE', { useGrouping: 'always' as never, minimumFractionDigits: 2, maximumFractionDigits: 2 })

/** An amount for sentences that already contain the currency: "1.234,50", "40". */
export const amountInText = (amount: number) => (Number.isInteger(amount) ? plainNumber : cents).format(amount)
