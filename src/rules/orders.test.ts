import { expect, it } from 'vitest'
import { excerpt } from './orders'

it('cuts a description only where it is longer than its excerpt', () => {
  expect(excerpt('a'.repeat(120))).toBe('a'.repeat(120))
  expect(excerpt('a'.repeat(121))).toBe(`${'a'.repeat(120)}...`)
})
