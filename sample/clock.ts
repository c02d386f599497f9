const twoDigits = (number: number) => String(number).padStart(2, '0')

// Hours of courts are local time of the clubs, wherever this runs.
process.env.TZ = process.env.VITE_CLUB_TIME_ZONE || 'Europe/Zagreb'

let offset = 0

/** The service's one clock. */
export const now = () => new Date(Date.now() + offset)

/** Sets the clock, which then goes on. */
export const setNow = (time: Date) => void (offset = time.getTime() - Date.now())

/** A moment as the service writes it: ISO 8601 in UTC, without milliseconds. */
export const moment = (time: Date = now()) => time.toISOString().replace(/\.\d+Z$/, 'Z')

/** "YYYY-MM-DD" of a moment, in local time. */
export const dayOf = (time: Date | string) => {
  const date = new Date(time)
  return `${date.getFullYear()}-${twoDigits(date.getMonth() + 1)}-${twoDigits(date.getDate())}`
}

/** The local time so many days from today, at an hour of the clock. */
export const onDay = (days: number, hour = 12, minute = 0) => {
  const today = now()
  return new Date(today.getFullYear(), today.getMonth(), today.getDate() + days, hour, minute)
}

/** "YYYY-MM-DD" so many days from today. */
export const day = (days = 0) => dayOf(onDay(days))

export const hoursFromNow = (hours: number) => new Date(now().getTime() + hours * 3_600_000)
