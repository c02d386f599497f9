/*
 * Mounts a message in which player 5 proposes three court times, clicks its buttons and checks the
 * requests, the disabled buttons and the toasts. Each test puts its own spy on `http.request`,
 * while the bookings of the court's day come from the shared `day`. Buttons are addressed by
 * position: 0 is 900, 1 is 1100 and 2 is 1300.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { AxiosError, AxiosHeaders } from 'axios'
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, it, vi } from 'vitest'
import MessagesTermsMessage from './MessagesTermsMessage.vue'
import { showDate } from '@/app/dates'
import { http } from '@/app/http'
import { t } from '@/app/i18n'
import { toasts } from '@/composables/toast'
import { Message } from '@/models/Message'
import { PlayingCourt, type CourtDay } from '@/models/PlayingCourt'
import type { SignedInUser } from '@/models/User'
import { useAuthStore } from '@/store/auth'

/**
 * Relative to the time of the run, so the proposed times don't slip into the past.
 */
const tomorrow = new Date(Date.now() + 86_400_000).toISOString()
const slot = (time: number) => ({ id: 0, time, price: 7, players: [], court: { id: 4, name: 'Court 4', reservation_duration: 60 }, date: tomorrow })
const proposal = new Message({ id: 70, player: { id: 5, display_name: 'Iva' }, multimedia_type: 'terms', message: [[slot(900)], [slot(1100)], [slot(1300)]] })

/**
 * Without arguments, a conflict that carries no text. A response is present in both uses, unlike
 * with a plain network error.
 */
const refused = (status = 409, message?: string) => new AxiosError('', '', undefined, undefined, { status, statusText: '', data: { message }, headers: {}, config: { headers: new AxiosHeaders() } })

function open(userId: number) {
  useAuthStore().user = { id: userId, display_name: 'Marko', club_member: {} } as SignedInUser
  const message = mount(MessagesTermsMessage, { props: { comment: proposal }, global: { mocks: { $t: t, $date: showDate } } })
  return message.findAll('button')
}

/** The bookings on the court's day in the back end. */
let day: CourtDay

beforeEach(() => {
  day = {}
  // Reads `day` at each call, so a test can replace the object after the component is mounted.
  vi.spyOn(PlayingCourt, 'dayOn').mockImplementation(async () => day)
  setActivePinia(createPinia())
  // The list belongs to the module and outlives a test. It is emptied in place, because the
  // component holds the same array.
  toasts.length = 0
})

it('a player books two proposed times one after the other, each only once', async () => {
  let respond = () => {}
  // The request stays pending until the test calls `respond`, which leaves time to click during
  // it.
  const request = vi.spyOn(http, 'request').mockImplementation(() => new Promise(done => (respond = () => done({ data: { id: 1 } }))))
  const terms = open(6)
  await terms[1]!.trigger('click')
  // Both a repeated click and a click on another time fall into the pending request, and neither
  // may send a second one.
  await terms[1]!.trigger('click')
  await terms[2]!.trigger('click')
  await flushPromises()
  expect(request).toHaveBeenCalledOnce()
  expect(request.mock.calls[0]![0].data).toMatchObject({
    court_id: 4,
    message_id: 70,
    times: [{ time: 1100 }],
    players: [{ id: 5 }, { id: 6 }],
  })
  respond()
  await flushPromises()
  // Just the booked time stays disabled; the time that was clicked too early can be booked now.
  expect(terms.map(term => term.element.disabled)).toEqual([false, true, false])
  await terms[2]!.trigger('click')
  await flushPromises()
  expect(request).toHaveBeenCalledTimes(2)
})

it('a player books a proposed time although the response is lost', async () => {
  vi.spyOn(http, 'request').mockImplementation(async () => {
    // The booking reaches `day` before the error is thrown, as if the back end had stored it and
    // the answer got lost. User 6 is its creator, so it counts as a success.
    day = { 900: { ...slot(900), id: 8, name: '', players: [{ id: 5 }, { id: 6 }], created_by: { id: 6 } } } as unknown as CourtDay
    throw new AxiosError('Network Error')
  })
  const terms = open(6)
  await terms[0]!.trigger('click')
  await flushPromises()
  expect(terms[0]!.element.disabled).toBe(true)
  expect(toasts.map(({ text }) => text)).toEqual(['Uspješno ste rezervirali teren'])
})

it('marks a time as taken if another player has booked it, but not after a lost connection or a refusal because of the membership', async () => {
  // The three results are used up in the order of the clicks. `day` stays empty, so after the
  // network error no booking is found and the time remains free.
  vi.spyOn(http, 'request').mockRejectedValueOnce(refused()).mockRejectedValueOnce(new AxiosError('Network Error')).mockRejectedValueOnce(refused(403, 'Too far ahead'))
  const terms = open(6)
  await terms[0]!.trigger('click')
  await flushPromises()
  await terms[1]!.trigger('click')
  await flushPromises()
  await terms[2]!.trigger('click')
  await flushPromises()
  expect(terms.map(term => term.element.disabled)).toEqual([true, false, false])
  expect(toasts.map(({ text }) => text)).toEqual(['Odabrani termin nije više moguće rezervirati', 'Došlo je do greške, pokušajte ponovno', 'Too far ahead'])
})

it('players can’t book the times that they proposed themselves', async () => {
  const request = vi.spyOn(http, 'request')
  await open(5)[0]!.trigger('click')
  expect(request).not.toHaveBeenCalled()
  expect(toasts).toHaveLength(1)
})
