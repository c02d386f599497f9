/*
 * Feeds typed amounts to parseAmount: comma and point both mark decimals, two digits at most, and
 * unreadable input gives null, not 0.
 */
import { expect, it } from 'vitest'
import { parseAmount } from './money'

it.each([
  ['12,50', 12.5], ['12.5', 12.5], ['12', 12], [' 12,5 € ', 12.5], ['12,', 12], [',5', 0.5], ['0', 0],
  ['1.234', null], ['1,234', null], ['1.234,50', null], ['12,505', null], ['-5', -5], ['- 5', null], ['1e3', null], ['dvanaest', null], ['', null], ['.', null],
])('reads the amount "%s" as %s', (typed, amount) => expect(parseAmount(typed)).toBe(amount))
