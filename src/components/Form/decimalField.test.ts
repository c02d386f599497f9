/*
 * Checks how the decimal field reads typed text and when it shows its message. A text that it
 * refuses gives the value null.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import DecimalField from './DecimalField.vue'

it.each([
  ['-15,98', { signed: true }, -15.98],
  ['-5', {}, null],
  ['1.234', {}, 1.234],
  ['1.234', { money: true }, null],
])('a user types "%s" into a field with the options %o, and its value is %s', async (typed, options, value) => {
  const field = mount(DecimalField, { props: { name: 'number', modelValue: 45.815010123, ...options } })
  // Mounting alone must not emit, or a value with many decimals could be changed without any
  // input.
  expect(field.emitted()).toEqual({})
  await field.get('input').setValue(typed)
  expect(field.emitted('update:modelValue')).toEqual([[value]])
  await field.get('input').trigger('blur')
  await flushPromises()
  // The message has to appear exactly when the text was refused.
  expect(field.get('.help').text() !== '').toBe(value === null)
  field.unmount()
})

it('a message appears only after the click that left the field, so that it doesn’t move the pressed button', async () => {
  const field = mount(DecimalField, { props: { name: 'number', modelValue: null } })
  await field.get('input').setValue('25%')
  // In a real click, the blur falls between mousedown and mouseup, so the test plays the events in
  // this order.
  document.dispatchEvent(new MouseEvent('mousedown'))
  await field.get('input').trigger('blur')
  await flushPromises()
  expect(field.get('.help').text()).toBe('')
  document.dispatchEvent(new MouseEvent('mouseup'))
  await vi.waitFor(() => expect(field.get('.help').text()).not.toBe(''))
  field.unmount()
})
