/*
 * Tests the period picker against a clock that stands at noon on 19 December 2026. `show` mounts
 * it and finds its buttons by their text. Periods are reported as "from,to", where the end is the
 * day after the last one: today is "2026-12-19,2026-12-20".
 */
import { mount } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import ReportsTimeRange from './ReportsTimeRange.vue'

beforeEach(() => {
  vi.useFakeTimers({ now: new Date('2026-12-19T12:00') })
  // Vitest runs a function returned by `beforeEach` after the test, so the real clock is back even
  // if the test fails.
  return () => void vi.useRealTimers()
})

function show(props: object) {
  const picker = mount(ReportsTimeRange, {
    props,
    global: { mocks: { $date: String }, stubs: { DateRange: true } },
  })
  return {
    offers: () => picker.findAll('button').map(button => button.text()),
    chosen: () => picker.findAll('[aria-pressed=true]').map(button => button.text()),
    choose: (label: string) => picker.findAll('button').find(button => button.text() === label)!.trigger('click'),
    // Each event holds a list of arguments, so `flat` leaves the bare periods. Without events
    // `emitted` gives undefined, hence the empty list.
    reported: () => (picker.emitted<[string]>('timespan') ?? []).flat(),
  }
}

it('reports its first period once, then each change', async () => {
  const { choose, reported } = show({ defaultSelected: 'this_year' })
  // The first press repeats the default, the second opens a range without dates, and the fourth
  // repeats the third. So five presses add only two reports to the initial one.
  for (const label of ['ovaGodina', 'unesiRaspon', 'danas', 'danas', 'sve']) await choose(label)
  expect(reported()).toEqual(['2026-01-01,2026-12-20', '2026-12-19,2026-12-20', 'Sve'])
})

it('reports a preset again once its dates have changed: when it is pressed, or by itself', async () => {
  const { choose, reported } = show({})
  await choose('danas')
  vi.setSystemTime(new Date('2026-12-20T08:00'))
  await choose('danas')
  // The passing day and the press after it yield one report together, for 21 December.
  await vi.advanceTimersByTimeAsync(24 * 3_600_000)
  await choose('danas')
  expect(reported()).toEqual(['2026-12-19,2026-12-20', '2026-12-20,2026-12-21', '2026-12-21,2026-12-22'])
})

it('shows the other presets of a group while one of the group is selected, if `show` includes them', async () => {
  const { choose, offers, reported } = show({ show: { month: true, last_month: true, last_365: true, this_year: true } })
  expect([offers(), reported()]).toEqual([['sve', 'mjesecDana', 'godinaDana'], []])
  await choose('mjesecDana')
  expect(offers()).toEqual(['sve', 'mjesecDana', 'protekliMjesec', 'godinaDana'])
})

it('starts with the given period, and has no value while a range is incomplete', async () => {
  const held: unknown[] = []
  const { chosen, choose } = show({ 'period': '2026-12-10,2026-12-15', 'onUpdate:period': (period: unknown) => held.push(period) })
  expect(chosen()).toEqual(['unesiRaspon'])
  for (const label of ['danas', 'unesiRaspon']) await choose(label)
  expect(held).toEqual(['2026-12-19,2026-12-20', undefined])
})
