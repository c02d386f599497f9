/** Hours are chosen by the ends of their range: whatever lies between counts as chosen too. */
const isBetween = (chosen: readonly number[], hour: number) => Math.min(...chosen) <= hour && hour < Math.max(...chosen)

export const isInRange = (chosen: readonly number[], hour: number) => chosen.includes(hour) || isBetween(chosen, hour)

/** A tap inside the range moves the end that was set last. */
export function toggleHour(chosen: readonly number[], hour: number) {
  const kept = isBetween(chosen, hour) ? chosen.slice(0, -1) : chosen
  return kept.includes(hour) ? kept.filter(other => other !== hour) : [...kept, hour]
}
