/** Users choose the first and the last hour. The hours between them are chosen, too. */
const isBetween = (chosen: readonly number[], hour: number) => Math.min(...chosen) <= hour && hour < Math.max(...chosen)

export const isInRange = (chosen: readonly number[], hour: number) => chosen.includes(hour) || isBetween(chosen, hour)

/** The chosen hours after a tap. A tap inside the range moves the end that was chosen last. */
export function toggleHour(chosen: readonly number[], hour: number) {
  const others = isBetween(chosen, hour) ? chosen.slice(0, -1) : chosen
  return others.includes(hour) ? others.filter(other => other !== hour) : [...others, hour]
}
