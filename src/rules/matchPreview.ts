/** Halves go up, towards positive infinity, as `Math.round` does; 0 never has a sign. */
const round = (value: number) => Math.round(value) + 0

/** Chances of a player against another by their ratings, from 0 to 1. */
const expected = (own: number, other: number) => 1 / (1 + 10 ** ((other - own) / 400))

/** Shares of two counts in per cent; half and half where nothing was counted. */
export function shares(first: number, second: number): [number, number] {
  const total = first + second
  return total ? [(100 * first) / total, (100 * second) / total] : [50, 50]
}

/** Per cent by which each side may hope to win: the mean of what the ratings and what earlier meetings say. */
export function winChances(ratings: readonly [number, number], wins: readonly [number, number]): [number, number] {
  const byRating = round(100 * expected(...ratings))
  if (!wins[0] && !wins[1]) return [byRating, 100 - byRating]
  const [first, second] = shares(...wins)
  return [round(byRating + first) / 2, round(100 - byRating + second) / 2]
}

/** Rating points that a side wins or loses by the match. */
export function ratingStakes(own: number, other: number) {
  const hope = expected(round(own), round(other))
  return { gain: round(32 * (1 - hope)), loss: round(-32 * hope) }
}
