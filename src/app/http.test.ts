/*
 * Runs the models and `http` against a replaced axios adapter, the function that would use the
 * network. Interceptors and JSON parsing therefore work as in the application, and each test only
 * chooses the response body. The tests cover bodies without usable data, null in place of people
 * and pictures, and amounts sent as text.
 */
import { afterEach, beforeEach, describe, expect, it } from 'vitest'
import { failureStatus, http, isRefusal } from './http'
import { CourtReservation } from '@/models/CourtReservation'
import { MatchResult } from '@/models/MatchResult'
import { Message } from '@/models/Message'
import { ShopOrder } from '@/models/ShopOrder'
import type { SignedInUser } from '@/models/User'
import { Wallet } from '@/models/Wallet'
import { rightsOver } from '@/rules/result'

const { adapter } = http.defaults
// All tests share the one `http` instance, so a replaced adapter would otherwise stay for the next
// test.
afterEach(() => void (http.defaults.adapter = adapter))

/** Makes the back end return this body, with status 200. */
const respond = (data: unknown) => void (http.defaults.adapter = async config => ({ data, status: 200, statusText: 'OK', headers: {}, config }))

describe('a response without data', () => {
  // The byte order mark and the line break come before the first "<". `trimStart` removes both, so
  // the text still counts as a web page.
  const page = '\uFEFF\n<!DOCTYPE html><title>Maintenance</title>'

  it.each([
    ['a booking', page, () => new CourtReservation({ name: 'Ana' }).save()],
    ['a payment', page, () => new ShopOrder({ id: 1 }).pay('gotovina')],
    ['a deletion', page, () => new CourtReservation({ id: 1 }).delete()],
    ['a download', new Blob([page], { type: 'text/html; charset=utf-8' }), () => http.get('v2/member_export/file', { responseType: 'blob' })],
  ])('%s fails if the response is a web page, but doesn’t count as refused: it may have been carried out', async (_, body, send) => {
    // The download is recognised by the type of its Blob, not by its text. The type goes on after
    // "text/html", so only its beginning can be compared.
    respond(body)
    // Turns the rejection into a value. A request that wrongly succeeds gives undefined, which the
    // next line rejects.
    const error = await send().then(() => undefined, (reason: unknown) => reason)
    expect(error).toBeInstanceOf(Error)
    // Without a response there is no status, and `isRefusal` needs one below 500.
    expect(failureStatus(error)).toBeUndefined()
    expect(isRefusal(error)).toBe(false)
  })

  // None of these bodies begins with "<", so they pass the check for web pages. "OK" isn't JSON
  // and stays text, while "null" becomes null.
  it.each(['', 'null', 'OK'])('the body "%s" fails for a record and a list, but not for an action and a deletion', async body => {
    respond(body)
    await expect(ShopOrder.find(1)).rejects.toThrow()
    await expect(ShopOrder.query().get()).rejects.toThrow()
    expect((await new ShopOrder({ id: 1 }).action('verify')).data).toEqual([])
    await new ShopOrder({ id: 1 }).delete()
  })
})

it.each([
  ['a person', '{"player":null,"buyer":null}', { player: { id: 0, display_name: '—' }, buyer: null }],
  ['a person in a list', '{"players":[null,{"id":6}]}', { players: [{ id: 0, display_name: '—' }, { id: 6 }] }],
  ['a list of people', '{"admins":null,"children":null,"trainers":[]}', { admins: [], children: [], trainers: [] }],
  ['the picture of a page', '{"hero_images":{"home":"/a.jpg","player":null}}', { hero_images: { home: '/a.jpg', player: null } }],
  ['all pictures', '{"hero_images":null}', { hero_images: null }],
])('screens get the type that they expect if the back end sends null instead of %s', async (_, body, record) => {
  // The body is JSON text, since null is replaced during parsing. The field's name and place
  // decide: a null `player` becomes a person with id 0, but stays null among the pictures, as does
  // `buyer`.
  respond(body)
  expect(await Message.find(1)).toMatchObject(record)
})

it('a player can dispute a result against an opponent who no longer exists', async () => {
  // The opponent is null both as a player and as a team. The viewer is player 6, whose `verified`
  // is 0.
  respond('{"id":3,"sets":[[6,4]],"players":[null,{"id":6,"pivot":{"verified":0}}],"teams":[null,{"id":6,"players":[{"id":6}]}]}')
  const viewer = { id: 6, admin: [], team: { id: 6 } } as unknown as SignedInUser
  expect(rightsOver(await MatchResult.find(3), viewer).dispute).toBe(true)
})

describe('amounts that the back end sends as text', () => {
  // Names, phone numbers and postal codes can look like amounts, so the field decides, not the
  // text: "12.00" becomes 12 as a price but stays text as a name. Prices inside lists and nested
  // objects are converted too.
  beforeEach(() => respond(JSON.stringify({
    data: [{
      price: '12.00', prices: ['6.50', '6.50'], amount: '-0.51', total: '1300', discount_amount: null, rating: '1481.5',
      name: '12.00', phone: '0912345678', postal_code: '10000', message: '5', final_status: '5/5', final_score: '',
      slots: { 1000: { price: '12.00' } },
    }],
    meta: { total: 1, last_page: 1, sum: '45.20', order_totals: '.50' },
  })))

  it('become numbers, and texts stay texts', async () => {
    const { data: [row], meta } = await Wallet.query().get()
    // The spread makes a plain object of the row's own fields, so an additional field with a value
    // would fail the test too.
    expect({ ...row }).toEqual({
      price: 12, prices: [6.5, 6.5], amount: -0.51, total: 1300, discount_amount: null, rating: 1481.5,
      name: '12.00', phone: '0912345678', postal_code: '10000', message: '5', final_status: '5/5', final_score: '',
      slots: { 1000: { price: 12 } },
    })
    expect(meta).toEqual({ total: 1, last_page: 1, sum: 45.2, order_totals: 0.5 })
  })
})
