/*
 * Drives `useBooking` through what it returns, from tapping slots to refreshing the day and
 * saving. The day is made by hand, and spies on `http` stand in for the back end. Answers are
 * queued with the `Once` mocks and used up in the order of the calls, so each has to be queued
 * before the `refresh` or `save` that consumes it.
 */
import { AxiosError } from 'axios'
import { createPinia, setActivePinia } from 'pinia'
import { describe, expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import { http } from '@/app/http'
import type { CourtDay, PlayingCourt } from '@/models/PlayingCourt'
import { useAuthStore } from '@/store/auth'
import * as booking from './useBooking'

/**
 * Runs the composable in an effect scope, as there is no component to own its computed values.
 * `run` may return undefined by its type, hence the `!`.
 */
const useBooking: typeof booking.useBooking = (...given) => effectScope().run(() => booking.useBooking(...given))!

/**
 * Five free half-hour slots of price 5, keyed by hundredths of an hour: 1050 is 10:30. The times
 * in `taken` get the booking id 7 instead of 0.
 */
const dayWith = (taken: number[] = []): CourtDay =>
  Object.fromEntries([1000, 1050, 1100, 1150, 1200].map(time => [time, { id: taken.includes(time) ? 7 : 0, time, price: 5, players: [] }])) as never

const court = { id: 2, reservation_duration: 30, reservation_hole: 1 } as PlayingCourt
const times = (slots: readonly { time: number }[]) => slots.map(({ time }) => time)

it('books from the first tap to the last; what lies between can’t be taken out alone', () => {
  setActivePinia(createPinia())
  const day = dayWith()
  const { toggle, chosen, booked, total } = useBooking(court, '2030-06-01', day)
  // `toggle` compares slots by identity, so a tap has to pass the object from the same day that
  // the composable holds.
  const tap = (time: number) => toggle(day[time]!)
  tap(1150)
  tap(1000)
  // The later slot was tapped first, yet `chosen` is in order of time. The span from 1000 to 1150
  // covers four slots, and 4 × 5 = 20.
  expect([times(chosen.value), times(booked.value), total.value]).toEqual([[1000, 1150], [1000, 1050, 1100, 1150], 20])
  // 1050 is booked but was never chosen, so filtering it out of `chosen` removes nothing.
  tap(1050)
  expect(times(chosen.value)).toEqual([1000, 1150])
  // Without its last slot the span shrinks to 1000 alone, and 1050 and 1100 go with it.
  tap(1150)
  expect(times(booked.value)).toEqual([1000])
})

it('gives up what others took meanwhile, and nothing when that can’t be known', async () => {
  setActivePinia(createPinia())
  const day = dayWith()
  const { toggle, chosen, refresh } = useBooking(court, '2030-06-01', day)
  toggle(day[1000]!)
  toggle(day[1050]!)
  // The first refresh fails and must leave the choice as it is. The second finds 1000 taken and
  // keeps only 1050.
  const get = vi.spyOn(http, 'get').mockRejectedValueOnce(new Error('offline')).mockResolvedValueOnce({ data: { parsed_reservations: dayWith([1000]) } })
  await refresh()
  expect(times(chosen.value)).toEqual([1000, 1050])
  await refresh()
  expect(times(chosen.value)).toEqual([1050])
  expect(get).toHaveBeenLastCalledWith('v2/court/2?date=2030-06-01')
})

describe('a booking that may have been made', () => {
  const lost = new Error('offline')
  const refused = new AxiosError('taken', undefined, undefined, undefined, { status: 409, data: {} } as never)

  /** Books 10:00 to 11:00 for user 6, who finds a booking of somebody there afterwards. */
  function attempt() {
    setActivePinia(createPinia())
    useAuthStore().$patch({ user: { id: 6, club_member: {}, team: { id: 6 } } } as never)
    const day = dayWith()
    const { toggle, save } = useBooking(court, '2030-06-01', day)
    toggle(day[1000]!)
    toggle(day[1050]!)
    const slot = (by: number, player: number) => ({ created_by: { id: by }, players: [{ id: player }] })
    const get = vi.spyOn(http, 'get')
    // Queues one answer in which both slots carry the same booking id, 7, made by `by` for
    // `player`. `isMade` needs the shared id as well as the creator.
    const found = (by: number, player: number) => get.mockResolvedValueOnce({
      data: { parsed_reservations: Object.fromEntries(Object.entries(dayWith([1000, 1050])).map(([time, free]) => [time, { ...free, ...slot(by, player) }])) },
    })
    return { save, get, found, send: vi.spyOn(http, 'request') }
  }

  it('counts as made when only the answer got lost', async () => {
    const { save, get, found, send } = attempt()
    send.mockRejectedValue(lost)
    // Looking up the day fails too, so nothing shows a booking and `save` passes on the error of
    // the request itself.
    get.mockRejectedValueOnce(lost)
    await expect(save()).rejects.toBe(lost)
    // User 6 plays in this booking, but user 9 made it, so it doesn't count as the result of this
    // save.
    found(9, 6)
    await expect(save()).rejects.toBe(lost)
    // The second try is refused because of the first.
    send.mockRejectedValue(refused)
    // Now the creator is user 6, so the refusal is taken as a sign that the first try succeeded.
    found(6, 6)
    await expect(save()).resolves.toBeUndefined()
  })

  it('is none when the same account booked for somebody else, or the answer was no', async () => {
    const { save, get, found, send } = attempt()
    send.mockRejectedValue(refused)
    await expect(save()).rejects.toBe(refused)
    expect(get).not.toHaveBeenCalled()
    send.mockRejectedValue(lost)
    found(6, 30)
    await expect(save()).rejects.toBe(lost)
  })
})
