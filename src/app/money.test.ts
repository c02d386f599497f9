/*
 * Checks reading and formatting of typed numbers in both directions. Amounts and plain numbers
 * have separate tables, because the same text can be valid for one and ambiguous for the other.
 */
import { expect, it } from 'vitest'
import { parseAmount, parseNumber, typedAmount, typedNumber } from './money'

// "1.234,50" loses its dot and gives 1234.5. "1.234" has no comma to prove that the dot separates
// thousands, so it gives null. Eight digits are too many.
it.each([
  ['12,50', 12.5], ['12.5', 12.5], ['12', 12], [' 12,5 € ', 12.5], ['12,', 12], [',5', 0.5], ['0', 0],
  ['1.234', null], ['1,234', null], ['1.234,50', 1234.5], ['1.000,00 €', 1000], ['-1.234.567,89', -1234567.89], ['1.234,505', null], ['1.23,50', null], ['1,234.50', null], ['12,505', null],
  ['-5', -5], ['- 5', null], ['1e3', null], ['9999999,99', 9999999.99], ['10000000', null], ['dvanaest', null], ['', null], ['.', null],
])('reads the amount "%s" as %s', (typed, amount) => expect(parseAmount(typed)).toBe(amount))

it.each([[149.9, '149,90'], [12, '12'], [-0.5, '-0,50'], [null, ''], [undefined, '']])('formats the amount %s for a field as "%s"', (amount, text) => {
  expect(typedAmount(amount)).toBe(text)
})

// Here "1.234" is a decimal number, and a second separator makes the text invalid.
it.each([
  ['45.815010', 45.81501], ['-15,98191912345', -15.98191912345], [' 5,5 ', 5.5], ['1.234', 1.234], ['-,5', -0.5], ['0', 0],
  ['45.815010, 15.981919', null], ['45.815010,15.981919', null], ['1.234,50', null], ['45 815', null], ['45,8°', null], ['1e3', null], ['-', null], ['', null],
])('reads the number "%s" as %s', (typed, number) => expect(parseNumber(typed)).toBe(number))

// Unlike `typedAmount`, this also formats numbers given as text.
it.each([[45.81501012345, '45,81501012345'], [-0.5, '-0,5'], [25, '25'], ['23.5', '23,5'], ['', ''], [null, '']])('formats the number %s for a field as "%s"', (number, text) => {
  expect(typedNumber(number)).toBe(text)
})
