// @vitest-environment node
import { beforeEach, describe, expect, it } from 'vitest'
import { as } from './caller'
import { day, moment, onDay } from './clock'
import { seedAll } from './seed'
import { account, wallets } from './tables/accounts'
import { pair, pairIds } from './seed/accounts'
import { bookings, plainBooking, type BookingRow } from './tables/bookings'
import { bookingPayments, transactions } from './tables/money'
import { walletOf } from './wallets'

beforeEach(seedAll)

const member = as(account.member)
const cashier = as(account.cashier)
const admin = as(account.admin)
const partner = 30
/**
 * The balance in club 1, or undefined for a user without a wallet there.
 */
const balance = (userId: number) => walletOf(userId, 1)?.amount

/**
 * Each price belongs to the side at the same position: 10 for the member, 12 for the partner.
 * Fields passed in replace the defaults one by one, so a test that changes only the prices keeps
 * the total of 22.
 */
const addBooking = (fields: Partial<BookingRow>) =>
  bookings.add({
    ...plainBooking(),
    club_id: 1,
    court_id: 1,
    from: moment(onDay(3, 10)),
    to: moment(onDay(3, 11)),
    sides: [account.member, partner],
    total: 22,
    prices: [10, 12],
    ...fields,
  })
/**
 * The price of 0.01 is a decoy: the tests expect the real share, such as 10, so the back end must
 * work out the amount itself and not take it from the request.
 */
const pay = (caller: typeof member, { id }: BookingRow, userId: number, more: object = {}) =>
  caller(`POST v2/reservation/${id}/payment`, { json: { player: { id: userId, price: 0.01 }, cash: false, for_all: false, note: '', ...more } })

describe('paying a booking', () => {
  it('each player pays their share, and the booking is paid once the shares cover the price', async () => {
    const booking = addBooking({})
    expect((await pay(member, booking, account.member)).data).toMatchObject({ user_id: account.member, amount: 10, data: { cash: false } })
    // The seeded balance is 45, and the share of 10 leaves 35. The booking is still unpaid, since
    // 10 of 22 is covered.
    expect(balance(account.member)).toBe(35)
    expect(booking.is_paid).toBe(false)
    // Cash goes to the cashier, who becomes the receiver, and no wallet is charged. With 10 + 12 =
    // 22 the price is covered, which marks the booking as paid.
    const cash = await pay(cashier, booking, partner, { cash: true, payment_fiskal: '7-1-1' })
    expect(cash.data).toMatchObject({ amount: 12, receiver_id: account.cashier, data: { payment_fiskal: '7-1-1' } })
    expect(booking).toMatchObject({ is_paid: true, payment_user_id: account.cashier })

    const { payments } = (await cashier(`GET v2/reservation/${booking.id}?include=payments`)).data
    // Removing the wallet payment gives the 10 back, 35 + 10 = 45. The remaining 12 no longer
    // cover 22, so the booking becomes unpaid again.
    expect((await cashier(`DELETE v2/reservation/${booking.id}/payment/${payments[0].id}`)).status).toBe(204)
    expect(balance(account.member)).toBe(45)
    expect(booking.is_paid).toBe(false)
  })

  it('a player cancels a paid booking, gets the money back, and can’t pay it again', async () => {
    const booking = addBooking({})
    await pay(member, booking, account.member)
    expect(balance(account.member)).toBe(35)
    // After a payment, no player can be removed: the others' price would rise, and those who have paid can't be charged again.
    for (const id of [partner, account.member]) {
      expect((await cashier(`PUT v2/reservation/${booking.id}`, { json: { players: [{ id }] } })).status).toBe(409)
    }
    expect((await member(`DELETE v2/reservation/${booking.id}`)).status).toBe(204)
    expect(balance(account.member)).toBe(45)
    // A cancelled booking refuses payment with 409, and the balance after it shows that nothing
    // was charged.
    expect((await pay(member, booking, account.member)).status).toBe(409)
    expect(balance(account.member)).toBe(45)
  })

  it('the players of a pair split its price to the cent, and one player pays the rest for all', async () => {
    const booking = addBooking({ sides: [pair.member, pairIds[5]!], total: 20.5, prices: [10.25, 10.25] })
    // Half of 10.25 is 5.125, which can't be paid. The first payment is rounded to 5.13 and the
    // second takes the remaining 5.12, so that together they give exactly 10.25.
    expect((await pay(member, booking, account.member)).data.amount).toBe(5.13)
    expect((await pay(cashier, booking, partner, { cash: true })).data.amount).toBe(5.12)
    // `players` holds one entry per side, here a pair, and each entry has its own `players`. This
    // takes one person from the second pair.
    const other = (await cashier(`GET v2/reservation/${booking.id}`)).data.players[1].players[0].id
    // With `for_all`, one payment covers what is still open: 20.50 - 5.13 - 5.12 = 10.25.
    expect((await pay(cashier, booking, other, { cash: true, for_all: true })).data.amount).toBe(10.25)
    expect(booking.is_paid).toBe(true)
  })

  it('a player can’t pay without enough money, without a wallet, twice, or for others', async () => {
    const expensive = addBooking({ prices: [46, 12] })
    // The price is 46 and the balance 45. The member is refused, but a cashier may charge the same
    // wallet below zero, to -1.
    expect((await pay(member, expensive, account.member)).status).toBe(422)
    expect((await pay(cashier, expensive, account.member)).status).toBe(200)
    expect(balance(account.member)).toBe(-1)
    // The share is already paid, so paying it again is refused even in cash.
    expect((await pay(cashier, expensive, account.member, { cash: true })).status).toBe(422)

    const booking = addBooking({ sides: [account.organiser, account.member] })
    // The organiser has no wallet in this club, so there is nothing to charge, not even for a
    // cashier.
    expect((await pay(cashier, booking, account.organiser)).status).toBe(422)
    expect((await pay(member, booking, account.organiser)).status).toBe(403)
    // A member can't declare their own cash payment, and on the next line user 31, who isn't in
    // the booking, can't pay for it.
    expect((await pay(member, booking, account.member, { cash: true })).status).toBe(403)
    expect((await pay(as(31), booking, 31, { for_all: true })).status).toBe(403)
    // None of the refused attempts may leave a payment behind.
    expect(bookingPayments.where(payment => payment.reservation_id === booking.id)).toEqual([])
  })

  it('a cashier records a receipt and removes it', async () => {
    const { id } = addBooking({})
    const save = (json: object) => cashier(`PUT v2/reservation/${id}`, { json: { id, ...json } })
    // The request doesn't say who took the payment; the caller is recorded.
    expect((await save({ payment_invoice: '9-1-1', payment_note: 'Račun', is_paid: true })).data).toMatchObject({ payment_invoice: '9-1-1', is_paid: true, payment_user: { id: account.cashier } })
    // An empty `payment_user` object counts as none. The payment date goes too, though the request
    // doesn't mention it, and the players stay because the request has no `players`.
    expect((await save({ payment_invoice: null, payment_user: {}, payment_note: null, is_paid: false })).data)
      .toMatchObject({
        payment_invoice: null,
        payment_note: null,
        is_paid: false,
        payment_user: null,
        payment_date: null,
        players: [{ id: account.member }, { id: partner }],
      })
    expect((await member(`PUT v2/reservation/${id}`, { json: { id, is_paid: true } })).status).toBe(403)
  })
})

describe('prepaid accounts', () => {
  it('the balance is the sum of all transactions', () => {
    for (const wallet of wallets.rows) {
      const sum = transactions.where(({ wallet_id }) => wallet_id === wallet.id).reduce((total, { amount }) => total + amount, 0)
      // Sums of cents in floating point can be off by a tiny fraction, so the comparison isn't
      // exact.
      expect(sum, `wallet ${wallet.id}`).toBeCloseTo(wallet.amount)
    }
  })

  it('an administrator opens an account with a deposit, and can then record charges', async () => {
    const owner = { id: account.organiser }
    const record = (amount: unknown) => admin('POST v2/wallet_transaction', { json: { player: owner, note: 'Test', amount } })
    // Without an account, the first transaction must be a deposit, so a charge is refused. An
    // empty amount is refused too and not read as 0.
    expect((await record(-5)).status).toBe(422)
    expect((await record('')).status).toBe(422)
    // Amounts may arrive as text and are stored as numbers. Once the account exists, a charge may
    // overdraw it: 12.5 - 20 = -7.5.
    expect((await record('12.5')).data.amount).toBe(12.5)
    expect((await record(-20)).status).toBe(200)
    expect(balance(owner.id)).toBe(-7.5)
    expect((await cashier('POST v2/wallet_transaction', { json: { player: owner, amount: 5 } })).status).toBe(403)
  })

  it('a cashier lists the accounts with debts, and a member sees the sum of all their transactions', async () => {
    const debtors = (await cashier('GET v2/wallet?filter[club]=1&filter[amount_less_than]=-0.5&include=owner&sort=-amount')).data
    // The sort is by falling amount, so the smallest debt beyond 0.50 comes first: -0.51.
    expect(debtors.meta).toEqual({ total: 25, last_page: 2 })
    expect(debtors.data[0]).toMatchObject({ amount: -0.51, owner: { id: 29 } })
    // A list leaves out what the caller may not see and stays a success, while asking for one
    // foreign wallet by its id gives 403.
    expect((await as(31)('GET v2/wallet?filter[club]=1')).data.data).toEqual([])

    const own = walletOf(account.member, 1)!
    const page = (await member(`GET v2/wallet_transaction?filter[wallet]=${own.id}&sort=-created_at&page=2`)).data
    // The sum covers all 40 transactions, not just those on page 2, and equals the balance of 45.
    expect(page).toMatchObject({ meta: { total: 40, last_page: 2, sum: 45 } })
    expect((await as(31)(`GET v2/wallet/${own.id}`)).status).toBe(403)
  })
})

it('an administrator records a fee for several members, and each can read only their own', async () => {
  const type = { id: 2, name: 'Godišnja', price: 60 }
  // The price of 45 differs from the type's own 60 on purpose: the fee expected below is 45, so
  // the type's price is only a suggestion.
  const save = (json: object) => admin('POST v2/club/1/payment', { json: { price: 45, type, playerList: [{ id: 40 }, { id: 41 }], reminder: 0, ...json } })
  expect((await save({ playerList: [] })).status).toBe(422)
  expect((await save({ price: null })).status).toBe(422)
  expect((await save({})).status).toBe(200)
  const list = async (caller: typeof member) => (await caller(`GET v2/club/1/payment?filter[user]=41&include=user,type`)).data.data
  expect(await list(as(41))).toMatchObject([{ amount: 45, user: { id: 41 }, type, date: expect.stringContaining(day().slice(0, 4)) }])
  // The filter asks for user 41, but another member gets an empty list and no error.
  expect(await list(member)).toEqual([])
})
