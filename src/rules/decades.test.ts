import { describe, expect, it } from 'vitest'
import { rangeLabel, stretch, type Range } from './decades'

/** The spans after each of several taps. */
function taps(...decades: number[]) {
  const spans: Range[] = []
  decades.forEach((decade, i) => spans.push(stretch(spans.at(-1) ?? [], decade, decades[i - 1])))
  return spans
}

describe('a span of decades', () => {
  it.each([
    [[20, 50, 30, 40], [[20, 29], [20, 59], [30, 59], [30, 49]]],
    [[50, 20, 90, 50, 70], [[50, 59], [20, 59], [20, 99], [50, 99], [50, 79]]],
    [[40, 40], [[40, 49], [40, 49]]],
  ])('follows the taps %j', (decades, spans) => expect(taps(...decades)).toEqual(spans))

  it('starts anew after it was emptied, whatever was tapped before', () => expect(stretch([], 10, 50)).toEqual([10, 19]))

  it('is named with its unit, and everything by its message key', () => {
    expect([rangeLabel([20, 49], '%'), rangeLabel([20, 49], 'godina'), rangeLabel([], '%')]).toEqual(['20 — 49%', '20 — 49 godina', 'Sve'])
  })
})
