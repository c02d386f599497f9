import { expect, it } from 'vitest'
import { parseAmount, typedAmount } from './money'

it.each([
  ['12,50', 12.5], ['12.5', 12.5], ['12', 12], [' 12,5 € ', 12.5], ['12,', 12], [',5', 0.5], ['0', 0],
  ['1.234', null], ['1,234', null], ['1.234,50', null], ['12,505', null], ['-5', -5], ['- 5', null], ['1e3', null], ['9999999,99', 9999999.99], ['10000000', null], ['dvanaest', null], ['', null], ['.', null],
])('reads the amount "%s" as %s', (typed, amount) => expect(parseAmount(typed)).toBe(amount))

it.each([[149.9, '149,90'], [12, '12'], [-0.5, '-0,50'], [null, ''], [undefined, '']])('formats the amount %s for a field as "%s"', (amount, text) => {
  expect(typedAmount(amount)).toBe(text)
})
