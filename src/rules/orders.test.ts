/*
 * Pins the limit of excerpt: 120 characters stay whole, 121 become 123 with the dots.
 */
import { expect, it } from 'vitest'
import { excerpt } from './orders'

it('shortens a description only if it has more than 120 characters', () => {
  expect(excerpt('a'.repeat(120))).toBe('a'.repeat(120))
  expect(excerpt('a'.repeat(121))).toBe(`${'a'.repeat(120)}...`)
})
