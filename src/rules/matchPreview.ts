/** `Math.round`, but never returns −0. */
const round = (value: number) => Math.round(value) + 0

/** The probability, from 0 to 1, that a player with the rating `own` wins against one with the rating `other`. */
const winProbability = (own: number, other: number) => 1 / (1 + 10 ** ((other - own) / 400))

/** The shares of two numbers in per cent; 50 and 50 if both are 0. */
export function shares(first: number, second: number): [number, number] {
  const total = first + second
  return total ? [(100 * first) / total, (100 * second) / total] : [50, 50]
}

/** Each side's chance to win in per cent: the mean of the chances by rating and by earlier matches. */
export function winChances(ratings: readonly [number, number], wins: readonly [number, number]): [number, number] {
  const byRating = round(100 * winProbability(...ratings))
  if (!wins[0] && !wins[1]) return [byRating, 100 - byRating]
  const [first, second] = shares(...wins)
  return [round(byRating + first) / 2, round(100 - byRating + second) / 2]
}

/** The rating points that a side gains by winning the match or loses by losing it. */
export function ratingStakes(own: number, other: number) {
  const probability = winProbability(round(own), round(other))
  return { gain: round(32 * (1 - probability)), loss: round(-32 * probability) }
}
