/*
 * Tests how slots are selected for a booking, without a component or a back end. Each test starts
 * with a new Pinia and a day of five free slots, then checks which times remain in `chosen` after
 * taps, a refresh or a save. The dates matter, because the clock isn't mocked: slots in 2030 lie
 * ahead, and those in 2020 have passed.
 */
import { createPinia, setActivePinia } from 'pinia'
import { expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import { http } from '@/app/http'
import type { CourtDay, PlayingCourt } from '@/models/PlayingCourt'
import * as booking from './useBooking'

/**
 * Outside a component, the scope gives the composable's reactive effects an owner.
 */
const useBooking: typeof booking.useBooking = (...given) => effectScope().run(() => booking.useBooking(...given))!

/**
 * Times are codes in which 50 is half an hour: 1050 is 10:30. Id 0 marks a free slot, and 7 a
 * booked one.
 */
const dayWith = (taken: number[] = []): CourtDay =>
  Object.fromEntries([1000, 1050, 1100, 1150, 1200].map(time => [
    time,
    { id: taken.includes(time) ? 7 : 0, time, price: 5, players: [] },
  ])) as never

const court = { id: 2, reservation_duration: 30, reservation_hole: 1 } as PlayingCourt
const times = (slots: readonly { time: number }[]) => slots.map(({ time }) => time)

it('a member taps the first and the last slot and books all between; a slot between them can’t be removed', () => {
  setActivePinia(createPinia())
  const day = dayWith()
  const { toggle, chosen, slotsToBook, total } = useBooking(court, '2030-06-01', day)
  const tap = (time: number) => toggle(day[time]!)
  // The later end is tapped first, yet `chosen` comes out sorted. The total covers the four slots
  // to book, not the two chosen ones: 4 × 5 = 20.
  tap(1150)
  tap(1000)
  expect([times(chosen.value), times(slotsToBook.value), total.value]).toEqual([[1000, 1150], [1000, 1050, 1100, 1150], 20])
  tap(1050)
  expect(times(chosen.value)).toEqual([1000, 1150])
  tap(1150)
  expect(times(slotsToBook.value)).toEqual([1000])
})

it('slots that another user has booked are deselected after a refresh; a failed refresh changes nothing', async () => {
  setActivePinia(createPinia())
  const day = dayWith()
  const { toggle, chosen, refresh } = useBooking(court, '2030-06-01', day)
  toggle(day[1000]!)
  toggle(day[1050]!)
  // The first refresh gets the error and keeps the old day. The second finds 1000 taken, so 1050
  // alone stays selected.
  const get = vi.spyOn(http, 'get').mockRejectedValueOnce(new Error('offline')).mockResolvedValueOnce({ data: { parsed_reservations: dayWith([1000]) } })
  await refresh()
  expect(times(chosen.value)).toEqual([1000, 1050])
  await refresh()
  expect(times(chosen.value)).toEqual([1050])
  expect(get).toHaveBeenLastCalledWith('v2/court/2?date=2030-06-01')
})

it('slots that have passed are deselected, but not while the booking is being saved', () => {
  setActivePinia(createPinia())
  const day = dayWith()
  // The callback reads this variable at each call, so changing it later ends the save for the same
  // booking.
  let isSaving = true
  const { chosen, deselectLost } = useBooking(court, '2020-06-01', day, () => isSaving)
  chosen.value = [day[1000]!]
  expect([deselectLost(), times(chosen.value)]).toEqual([false, [1000]])
  isSaving = false
  expect([deselectLost(), times(chosen.value)]).toEqual([true, []])
})
