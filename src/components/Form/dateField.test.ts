/*
 * Checks the message of the date field once it is left: 1900-01-01 is the earliest date accepted
 * here, and an empty field is fine.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import DateField from './DateField.vue'

it.each([
  ['0090-05-13', 'Datum je nepotpun ili ne postoji'],
  ['1899-12-31', 'Datum je nepotpun ili ne postoji'],
  ['1900-01-01', ''],
  ['', ''],
])('a user types the date "%s" and leaves the field, and its message is "%s"', async (typed, message) => {
  // Passes each emitted value back as a prop, as `v-model` would in a parent.
  const field = mount(DateField, {
    props: { 'name': 'day', 'modelValue': '1990-05-13', 'onUpdate:modelValue': (modelValue?: string | null) => field.setProps({ modelValue }) },
  })
  await field.get('input').setValue(typed)
  await field.get('input').trigger('blur')
  await flushPromises()
  expect(field.get('.help').text()).toBe(message)
})
