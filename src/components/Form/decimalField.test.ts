import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import DecimalField from './DecimalField.vue'

const global = { mocks: { $t: (key: string) => key } }

it.each([
  ['-15,98', { signed: true }, -15.98],
  ['-5', {}, null],
  ['1.234', {}, 1.234],
  ['1.234', { money: true }, null],
])('a user types "%s" into a field with the options %o, and its value is %s', async (typed, options, value) => {
  const field = mount(DecimalField, { props: { name: 'number', modelValue: 45.815010123, ...options }, global })
  expect(field.emitted()).toEqual({})
  await field.get('input').setValue(typed)
  expect(field.emitted('update:modelValue')).toEqual([[value]])
  await field.get('input').trigger('blur')
  await flushPromises()
  expect(field.get('.help').text() !== '').toBe(value === null)
  field.unmount()
})
