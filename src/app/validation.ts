import { confirmed, email, integer, min, required } from '@vee-validate/rules'
import { configure, defineRule } from 'vee-validate'
import { dayOf } from '@/app/dates'
import { hasText, t } from '@/app/i18n'
import { parseAmount } from './money'

/** A field's name as its messages give it: its own wording where the catalogs have one, else its label. */
const fieldName = (name: string) => t(hasText(`fields.${name}`) ? `fields.${name}` : name)

// The form rules in use, with their messages from the catalogs. Fields bring this along, so pages without any do without it.
defineRule('amount', (text: string, [least]: number[]) => !text || (parseAmount(text) ?? -Infinity) >= Number(least ?? -Number.MAX_VALUE))
defineRule('confirmed', confirmed)
defineRule('email', email)
defineRule('integer', integer)
defineRule('min', min)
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
