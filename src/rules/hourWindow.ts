import dayjs from 'dayjs'

/** Whole hours of one day, one hour apart at least: 0 to 24. */
export interface HourWindow {
  from: number
  to: number
}

/** The hour that it will be in two hours, and on which day: late in the evening that is tomorrow. */
export function soonest(now: Date): HourWindow & { daysAhead: 0 | 1 } {
  const start = dayjs(now).add(2, 'hour')
  return { daysAhead: start.isSame(now, 'day') ? 0 : 1, from: start.hour(), to: start.hour() + 1 }
}

export const startingAt = (from: number): HourWindow => ({ from, to: from + 1 })

export const endingAt = (to: number, { from }: HourWindow): HourWindow => ({ from: Math.min(from, to - 1), to })

/** "09" */
export const twoDigits = (hour: number) => String(hour).padStart(2, '0')
