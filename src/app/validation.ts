import { confirmed, email, integer, min, required } from '@vee-validate/rules'
import { configure, defineRule } from 'vee-validate'
import { dayOf } from '@/app/dates'
import { hasText, t } from '@/app/i18n'
import { parseAmount, parseNumber } from './money'

/** The name of a field in its messages: the text for it in the catalogs, or the field's label. */
const fieldName = (name: string) => t(hasText(`fields.${name}`) ? `fields.${name}` : name)

// The rules of all forms, with messages from the catalogs. Only fields import this file: other pages don't load it.
const atLeast = (parse: typeof parseNumber) => (text: string, [least]: string[]) =>
  !text || (parse(text) ?? -Infinity) >= Number(least ?? -Number.MAX_VALUE)
defineRule('amount', atLeast(parseAmount))
defineRule('confirmed', confirmed)
// Browsers report a date that is incomplete or doesn't exist as an empty value, and 13.5.90 as a day in the year 90.
defineRule('date', (day: string, [id]: string[]) => {
  const field = document.getElementById(id!) as HTMLInputElement | null
  return !field?.validity.badInput && (!day || day >= '1900')
})
defineRule('email', email)
defineRule('integer', integer)
defineRule('min', min)
defineRule('number', atLeast(parseNumber))
defineRule('past', (day: string) => !day || day <= dayOf())
defineRule('required', required)
defineRule('subdomain', (text: string) => /^([a-z0-9]([a-z0-9-]*[a-z0-9])?)?$/i.test(text))
configure({
  validateOnInput: false,
  validateOnModelUpdate: false,
  generateMessage: ({ field, rule }) => t(`validation.${rule?.name}`, {
    _field_: fieldName(field),
    length: Array.isArray(rule?.params) ? String(rule.params[0]) : undefined,
  }),
})
