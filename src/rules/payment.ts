import type { BookedPlayer, CourtReservation } from '@/models/CourtReservation'
import type { PaymentBody, ReservationPayment } from '@/models/ReservationPayment'
import type { WalletBalance } from '@/models/User'

/** What a booking costs, whom, and what was paid of it. */
export type Bill = Pick<CourtReservation, 'players' | 'prices' | 'payments'>

const sum = (amounts: readonly number[]) => Math.round(amounts.reduce((total, amount) => total + amount, 0) * 100) / 100

const sideOf = ({ players }: Bill, userId: number) => players.findIndex(team => team.players.some(({ id }) => id === userId))

/** Everybody who plays, side after side. */
export const payersOf = (bill: Bill) => bill.players.flatMap(team => team.players)

export const billTotal = (bill: Bill) => sum(bill.prices)

export const paidTotal = (bill: Bill) => sum((bill.payments ?? []).map(({ amount }) => amount))

/** What wallets paid, and get back when the booking is cancelled. */
export const walletTotal = (bill: Bill) => sum((bill.payments ?? []).filter(({ data }) => !data.cash).map(({ amount }) => amount))

export const openAmount = (bill: Bill) => Math.max(0, sum([billTotal(bill), -paidTotal(bill)]))

export const paymentOf = (bill: Bill, userId: number) => bill.payments?.find(payment => payment.user_id === userId)

/** What was paid by players who have left the booking since. */
export const strayPayments = (bill: Bill) => {
  const players = new Set(payersOf(bill).map(({ id }) => id))
  return (bill.payments ?? []).filter(payment => !players.has(payment.user_id))
}

const stateOf = ({ players, prices, payments = [] }: Bill) =>
  JSON.stringify([players.map(side => side.players.map(({ id }) => id)), prices, payments.map(({ id }) => id)])

/** Whether everybody still owes what was shown. */
export const isSameBill = (shown: Bill, stored: Bill) => stateOf(shown) === stateOf(stored)

export const unpaidPayers = (bill: Bill) => payersOf(bill).filter(({ id }) => !paymentOf(bill, id))

/** Some have paid and others have not. */
export const isPartlyPaid = (bill: Bill) => Boolean(bill.payments?.length) && unpaidPayers(bill).length > 0

/** The price of the side on which a player plays. */
export const sidePrice = (bill: Bill, userId: number) => bill.prices[sideOf(bill, userId)] ?? 0

/** Even parts that add up to the price: what doesn't divide to the cent is paid by the first ones. */
function evenParts(price: number, count: number) {
  const cents = Math.round(price * 100)
  return Array.from({ length: count }, (_, i) => (Math.floor(cents / count) + (i < cents % count ? 1 : 0)) / 100)
}

/** A player's own part: the members of a pair share what their side pays. */
export function ownPart(bill: Bill, userId: number) {
  const members = bill.players[sideOf(bill, userId)]?.players ?? []
  return evenParts(sidePrice(bill, userId), members.length)[members.findIndex(({ id }) => id === userId)] ?? 0
}

/** Each player's part as a share of what everybody pays together at that price. */
export function breakdown(bill: Bill) {
  const { length: count } = payersOf(bill)
  return bill.players.flatMap(({ players }) => players.map(payer => ({
    payer, part: ownPart(bill, payer.id), count, together: Math.round((sidePrice(bill, payer.id) / players.length) * count),
  })))
}

/** A user has one wallet in each club; only the current club's pays there. */
export const walletIn = (clubId: number, user: { wallets?: WalletBalance[] }) => user.wallets?.find(wallet => wallet.club_id === clubId)

export interface Charge {
  payees: readonly BookedPlayer[]
  /** The only payee pays for everybody. */
  forAll: boolean
  cash: boolean
  note: string
  receipt: string | null
}

/** What the chosen payees pay now. */
export function chargeAmount(bill: Bill, { payees, forAll }: Pick<Charge, 'payees' | 'forAll'>) {
  const open = openAmount(bill)
  return forAll ? open : Math.min(open, sum(payees.map(({ id }) => ownPart(bill, id))))
}

/** A request for each payee, as staff record payments. */
export const chargeBodies = (bill: Bill, { payees, forAll, cash, note, receipt }: Charge, clubId: number, receiver_id: number): PaymentBody[] =>
  payees.map(payee => ({
    player: { ...payee, price: sidePrice(bill, payee.id) },
    wallet: walletIn(clubId, payee),
    receiver_id,
    buyer: payee,
    cash,
    for_all: forAll,
    note,
    payment_fiskal: receipt || null,
  }))

/** Whether a payment that no answer came for is among those of the booking after all. */
export const isRecorded = (bill: Bill, { player, cash }: PaymentBody, receiverId: number) =>
  Boolean(bill.payments?.some(payment => payment.user_id === player.id && payment.receiver_id === receiverId && payment.data.cash === cash))

export const isReversed = (bill: Bill, { id }: ReservationPayment) => !bill.payments?.some(payment => payment.id === id)

const plainNumber = new Intl.NumberFormat('de-DE', { useGrouping: 'always' as never })
const cents = new Intl.NumberFormat('de-DE', { useGrouping: 'always' as never, minimumFractionDigits: 2, maximumFractionDigits: 2 })

/** An amount inside a sentence that names the currency itself: "1.234,50", "40". */
export const amountInText = (amount: number) => (Number.isInteger(amount) ? plainNumber : cents).format(amount)
