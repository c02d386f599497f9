/** A range of decades, such as 20 to 49; empty: all. */
export type Range = [] | [low: number, high: number]

export const decades = [0, 10, 20, 30, 40, 50, 60, 70, 80, 90]

/**
 * The range after a tap on a decade. A tap outside the range extends it. A tap inside shortens it: the lower end moves
 * to the decade if the previous tap was on a higher one, the upper end if it was on a lower one.
 */
export function adjustRange(range: Range, decade: number, tappedBefore = decade): Range {
  if (!range.length) return [decade, decade + 9]
  const [low, high] = range
  return [
    decade < low || decade < tappedBefore ? decade : low,
    decade > high || decade > tappedBefore ? decade + 9 : high,
  ]
}

/** The range as text. A unit that is a word follows after a space: "20 — 49 godina", but "20 — 49%". */
export const rangeLabel = (range: Range, suffix = '') => (range.length ? `${range[0]} — ${range[1]}${/^\p{L}/u.test(suffix) ? ' ' : ''}${suffix}` : 'Sve')
