/*
 * Checks `ruleTimes`, which turns a weekly cron rule into text, and `cronOf`, which builds such a
 * rule.
 */
import { describe, expect, it } from 'vitest'
import { cronOf, ruleTimes } from './priceRule'

describe('a price rule', () => {
  // Sunday may be 0 or 7; "0,6" becomes 6,7.
  it.each([
    ['0 8-17 * * 1,2,3,4,5', 'Pon-Pet od 8:00 do 17:00'],
    ['0 8-10 * * 0,6', 'Sub, Ned od 8:00 do 10:00'],
    ['0 17-22 * * 1,3,4,5,7', 'Pon, Sri-Pet, Ned od 17:00 do 22:00'],
    ['0 8-22 * * *', 'Svaki dan od 8:00 do 22:00'],
    ['0 8-22 * * 1-5', 'Pon-Pet od 8:00 do 22:00'],
  ])('%s is shown as text', (cron, text) => expect(ruleTimes(cron)).toBe(text))

  it('is created from days and hours in the form that the back end stores', () => {
    // The end is the last hour plus 1: 12 gives 13.
    expect(cronOf(['3', '1'], [12, 8])).toBe('0 8-13 * * 1,3')
    expect(cronOf(['1', '2', '3', '4', '5', '6', '7'], [8])).toBe('0 8-9 * * *')
    expect(cronOf([], [8])).toBeUndefined()
    expect(cronOf(['1'], [])).toBeUndefined()
  })
})
