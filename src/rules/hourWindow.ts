/** A range of whole hours, 0 to 24, at least one hour long. */
export interface HourWindow {
  from: number
  to: number
}

/** The hour that a search for courts suggests: two hours from now, but not before 8:00. From 20:00 on it is 9:00 tomorrow. */
export function suggestedHour(now: Date): HourWindow & { daysAhead: 0 | 1 } {
  const hour = now.getHours() + 2
  if (hour >= 22) return { daysAhead: 1, ...startingAt(9) }
  return { daysAhead: 0, ...startingAt(Math.max(hour, 8)) }
}

export const startingAt = (from: number): HourWindow => ({ from, to: from + 1 })

export const endingAt = (to: number, { from }: HourWindow): HourWindow => ({ from: Math.min(from, to - 1), to })

/** "09" */
export const twoDigits = (hour: number) => String(hour).padStart(2, '0')
