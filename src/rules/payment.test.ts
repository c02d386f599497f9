/*
 * Tests the way from a booking to its payments: how prices are split among players, what is still
 * open, which request bodies are sent, and how a recorded payment is recognised. The builders
 * below create small bills with only the fields that these rules read. The bills shared by several
 * tests are never changed; a test that needs payments builds its own.
 */
import { describe, expect, it } from 'vitest'
import type { BookedPlayer } from '@/models/CourtReservation'
import * as rules from './payment'

const player = (id: number, wallets: BookedPlayer['wallets'] = []) => ({ id, display_name: `Player ${id}`, wallets }) as BookedPlayer
/**
 * Matches the defaults of the later tests: cash, received by user 4. `more` is spread last, so it
 * can replace any of these fields.
 */
const payment = (user_id: number, amount: number, more: object = {}) =>
  ({ id: 100 + user_id, user_id, amount, receiver_id: 4, data: { cash: true, note: '', payment_fiskal: null }, ...more })
/**
 * Prices belong to sides by position: prices[0] is for sides[0], however many players that side
 * has.
 */
const billOf = (sides: number[][], prices: number[], payments: ReturnType<typeof payment>[] = []) =>
  ({ players: sides.map((ids, i) => ({ id: 900 + i, players: ids.map(id => player(id)) })), prices, payments }) as unknown as rules.Bill

const singles = billOf([[1], [2]], [10, 12])
const pairs = billOf([[1, 2], [3, 4]], [20, 24.5])
const alone = { forAll: false, cash: true, note: '', receipt: null }

describe('the amounts to pay', () => {
  it('each player pays the price for their side; the members of a pair share it', () => {
    // `together` scales a player's share up to all players: 24.5 for a pair of two is 12.25 each,
    // times 4 players is 49.
    const parts = (bill: rules.Bill) => rules.breakdown(bill).map(({ payer, part, together, count }) => [payer.id, part, together, count])
    expect(parts(singles)).toEqual([[1, 10, 20, 2], [2, 12, 24, 2]])
    expect(parts(pairs)).toEqual([[1, 10, 40, 4], [2, 10, 40, 4], [3, 12.25, 49, 4], [4, 12.25, 49, 4]])
    // 4.75 is 475 cents, which two players can't halve: the first pays 238, the second 237, and
    // the sum stays exact.
    expect(parts(billOf([[1, 2], [3]], [4.75, 4.75])).map(([, part]) => part)).toEqual([2.38, 2.37, 4.75])
    // User 99 is on no side, so there is neither a price nor a share, and the result falls back to
    // 0.
    expect(rules.ownPart(pairs, 99)).toBe(0)
  })

  // For all, the amount is whatever is open: 40 − 10 = 30. Otherwise it is the sum of the shares,
  // capped by the open amount: player 2 owes 12, but 22 − 15 leaves 7.
  it.each([
    ['one player', singles, [1], false, 10],
    ['one player for all', singles, [1], true, 22],
    ['both players', singles, [1, 2], false, 22],
    ['a member of a pair', pairs, [3], false, 12.25],
    ['all members of the pairs', pairs, [1, 2, 3, 4], false, 44.5],
    ['one player for all after another has paid', billOf([[1, 2], [3, 4]], [20, 20], [payment(1, 10)]), [2], true, 30],
    ['the last player, only the open amount', billOf([[1], [2]], [10, 12], [payment(1, 15)]), [2], false, 7],
    ['no player', singles, [], false, 0],
  ])('charges %s', (_, bill, ids, forAll, amount) => {
    expect(rules.chargeAmount(bill, { payees: ids.map(id => player(id)), forAll })).toBe(amount)
  })

  // Partly paid needs both a payment and an unpaid player. Missing payments count as none, so
  // everybody is still unpaid.
  it.each([
    ['no player has paid', singles, false, [1, 2]],
    ['one of two has', billOf([[1], [2]], [10, 12], [payment(2, 12)]), true, [1]],
    ['one of each pair has', billOf([[1, 2], [3, 4]], [20, 20], [payment(1, 10), payment(3, 10)]), true, [2, 4]],
    ['both have', billOf([[1], [2]], [10, 12], [payment(1, 10), payment(2, 12)]), false, []],
    ['the payments weren’t loaded', { ...singles, payments: undefined }, false, [1, 2]],
  ])('finds the players who still have to pay if %s', (_, bill, partly, unpaid) => {
    expect(rules.isPartlyPaid(bill)).toBe(partly)
    expect(rules.unpaidPayers(bill).map(({ id }) => id)).toEqual(unpaid)
  })

  it('adds amounts up to the cent', () => {
    // In floating point, 0.3 − 0.1 is slightly less than 0.2; the sum is rounded to cents to hide
    // that.
    expect(rules.openAmount(billOf([[1], [2], [3]], [0.1, 0.1, 0.1], [payment(1, 0.1)]))).toBe(0.2)
  })
})

describe('the request for a payment', () => {
  const here = { id: 7, club_id: 1, amount: 30 }
  // The wallet of another club comes first, so taking the first wallet instead of matching club_id
  // would fail.
  const member = player(3, [{ id: 6, club_id: 2, amount: 99 }, here])

  it('contains the player with the price for their side, and their wallet in this club', () => {
    // The price in the body is the one for the whole side, 24.5, not the player's share of 12.25.
    const [body] = rules.chargeBodies(pairs, { ...alone, payees: [member], cash: false, note: 'Liga' }, 1, 4)
    expect(body).toEqual({
      player: { ...member, price: 24.5 }, wallet: here, receiver_id: 4, buyer: member, cash: false, for_all: false, note: 'Liga', payment_fiskal: null,
    })
    // toEqual ignores the order of keys, so the order is compared separately.
    expect(Object.keys(body!)).toEqual(['player', 'wallet', 'receiver_id', 'buyer', 'cash', 'for_all', 'note', 'payment_fiskal'])
  })

  it('has no wallet for a player without one in this club; each player has their own request', () => {
    const bodies = rules.chargeBodies(pairs, { ...alone, payees: [member, player(1)], receipt: '' }, 3, 4)
    // Neither player has a wallet in club 3, so `wallet` is undefined, and JSON.stringify drops it
    // from the request.
    expect(bodies.map(body => JSON.parse(JSON.stringify(body)))).toEqual([
      expect.not.objectContaining({ wallet: here }),
      expect.not.objectContaining({ wallet: here }),
    ])
    expect(bodies.map(body => body.payment_fiskal)).toEqual([null, null])
  })
})

// Player, receiver and cash flag must all match. The cases after the first change the receiver,
// then the flag, then leave out the payment.
it('finds a payment after a lost response, but not one that a colleague recorded', () => {
  const [body] = rules.chargeBodies(singles, { ...alone, payees: [player(1)] }, 1, 4)
  const after = (more?: object) => billOf([[1], [2]], [10, 12], [payment(1, 10, more)])
  expect(rules.isRecorded(after(), body!, 4)).toBe(true)
  expect(rules.isRecorded(after({ receiver_id: 5 }), body!, 4)).toBe(false)
  expect(rules.isRecorded(after({ data: { cash: false } }), body!, 4)).toBe(false)
  expect(rules.isRecorded(singles, body!, 4)).toBe(false)
})

// Whole amounts have no decimals, others have two: 1234.5 ends in ",50".
it.each([[40, '40'], [1234.5, '1.234,50'], [1234, '1.234'], [12.25, '12,25']])('writes %d inside a sentence as %s', (amount, text) => {
  expect(rules.amountInText(amount)).toBe(text)
})
