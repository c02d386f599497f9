/** Bounds of a span of decades, such as 20 and 49; empty: all. */
export type Range = [] | [low: number, high: number]

export const decades = [0, 10, 20, 30, 40, 50, 60, 70, 80, 90]

/**
 * What a tap on a decade makes of the span. Outside it the span grows to take the decade in; inside, the
 * end that lies the way the taps are moving comes to the decade.
 */
export function stretch(range: Range, decade: number, tappedBefore = decade): Range {
  if (!range.length) return [decade, decade + 9]
  const [low, high] = range
  return [
    decade < low || decade < tappedBefore ? decade : low,
    decade > high || decade > tappedBefore ? decade + 9 : high,
  ]
}

/** A unit that is a word keeps its distance. */
export const rangeLabel = (range: Range, suffix = '') => (range.length ? `${range[0]} — ${range[1]}${/^\p{L}/u.test(suffix) ? ' ' : ''}${suffix}` : 'Sve')
