/*
 * Replays sequences of taps through adjustRange, then checks a cleared range and the label text.
 * Each tap needs the range and the decade of the tap before it.
 */
import { describe, expect, it } from 'vitest'
import { rangeLabel, adjustRange, type Range } from './decades'

/** The range after each of several taps. */
function taps(...decades: number[]) {
  const ranges: Range[] = []
  decades.forEach((decade, i) => ranges.push(adjustRange(ranges.at(-1) ?? [], decade, decades[i - 1])))
  return ranges
}

describe('a range of decades', () => {
  // In the second row, 50 comes after 90 and so moves the lower end to 50; 70 comes after 50 and
  // so moves the upper end to 79.
  it.each([
    [[20, 50, 30, 40], [[20, 29], [20, 59], [30, 59], [30, 49]]],
    [[50, 20, 90, 50, 70], [[50, 59], [20, 59], [20, 99], [50, 99], [50, 79]]],
    [[40, 40], [[40, 49], [40, 49]]],
  ])('follows the taps %j', (decades, ranges) => expect(taps(...decades)).toEqual(ranges))

  it('starts with the tapped decade after it was cleared', () => expect(adjustRange([], 10, 50)).toEqual([10, 19]))

  it('is shown with its unit; an empty range has a message key', () => {
    expect([rangeLabel([20, 49], '%'), rangeLabel([20, 49], 'godina'), rangeLabel([], '%')]).toEqual(['20 — 49%', '20 — 49 godina', 'Sve'])
  })
})
