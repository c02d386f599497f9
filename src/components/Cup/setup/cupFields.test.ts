/*
 * Checks two form fields of a cup by typing as an organiser would: the first day, which may push
 * the last day back, and the entry fee, which is parsed from text.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { reactive } from 'vue'
import CupDates from './CupDates.vue'
import CupFee from './CupFee.vue'

it.each([
  [['2027-03-28', '2027-02-28'], 'blur', '2027-03-12'],
  [['2027-03-28'], 'blur', '2027-03-28'],
  [['2027-03-28'], 'keydown.enter', '2027-03-28'],
  [['2027-03-28', ''], 'blur', '2027-03-12'],
])('an organiser types %j as the first day instead of 10 March, confirms it with %s, and the last day is %s', async (typed, confirm, end) => {
  const cup = reactive({ active_from: '2027-03-10', active_to: '2027-03-12' })
  const form = mount(CupDates, { props: { modelValue: cup } })
  const start = form.get('[name=active_from]')
  // Each value is set without a confirmation in between, so a date that was only passed through
  // must not move the last day.
  for (const value of typed) await start.setValue(value)
  await start.trigger(confirm)
  expect(cup).toEqual({ active_from: typed.at(-1) || null, active_to: end })
})

it.each([
  ['12,50', 12.5, 17.5, 'Cijena je izražena u eurima'],
  ['1.500', null, 5, 'Upišite iznos kao 12,50'],
  ['-5', null, 5, 'Upišite iznos kao 12,50'],
  ['', null, 5, 'Natjecanje će biti besplatno'],
])('an organiser types the entry fee "%s", and it is %s, or %s after the button +', async (typed, price, raised, help) => {
  // The handler writes each new value back into the prop, as `v-model` in a parent would. Without
  // it the + button would still start from 10.
  const fee = mount(CupFee, { props: { 'modelValue': 10, 'onUpdate:modelValue': (modelValue: number | null) => fee.setProps({ modelValue }) } })
  await fee.get('input').setValue(typed)
  await fee.get('input').trigger('blur')
  await flushPromises()
  expect([fee.props('modelValue'), fee.get('.help').text()]).toEqual([price, help])
  await fee.get('[aria-label$="+"]').trigger('click')
  // The button adds 5 to the current fee, so 12.5 becomes 17.5. A fee of null counts as 0 and
  // becomes 5.
  expect(fee.props('modelValue')).toBe(raised)
})
