/*
 * Types a new first day into the date fields of a cup that runs from 10 to 12 March, and checks
 * how the last day follows once the entry is confirmed.
 */
import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { reactive } from 'vue'
import CupDates from './CupDates.vue'

it.each([
  [['2027-03-28', '2027-02-28'], 'blur', '2027-03-12'],
  [['2027-03-28'], 'blur', '2027-03-28'],
  [['2027-03-28'], 'keydown.enter', '2027-03-28'],
  [['2027-03-28', ''], 'blur', '2027-03-12'],
])('an organiser types %j as the first day instead of 10 March, confirms it with %s, and the last day is %s', async (typed, confirm, end) => {
  const cup = reactive({ active_from: '2027-03-10', active_to: '2027-03-12' })
  const form = mount(CupDates, { props: { modelValue: cup }, global: { mocks: { $t: (key: string) => key } } })
  const start = form.get('[name=active_from]')
  // Only the value at confirmation counts: passing through 28 March on the way to 28 February
  // leaves the last day at 12 March.
  for (const value of typed) await start.setValue(value)
  await start.trigger(confirm)
  expect(cup).toEqual({ active_from: typed.at(-1) || null, active_to: end })
})
