const twoDigits = (number: number) => String(number).padStart(2, '0')

// All local times are in the clubs' time zone, not in that of the computer.
process.env.TZ = process.env.VITE_CLUB_TIME_ZONE || 'Europe/Zagreb'

let offset = 0

/** The current time of the service, which tests can change. */
export const now = () => new Date(Date.now() + offset)

/** Sets the clock. It keeps running from this time. */
export const setNow = (time: Date) => {
  offset = time.getTime() - Date.now()
}

/** The format of stored times: ISO 8601 in UTC, without milliseconds. */
export const moment = (time: Date = now()) => time.toISOString().replace(/\.\d+Z$/, 'Z')

/** The local date of a time, as "YYYY-MM-DD". */
export const dayOf = (time: Date | string) => {
  const date = new Date(time)
  return `${date.getFullYear()}-${twoDigits(date.getMonth() + 1)}-${twoDigits(date.getDate())}`
}

/** The local time at this hour, `days` from today. */
export const onDay = (days: number, hour = 12, minute = 0) => {
  const today = now()
  return new Date(today.getFullYear(), today.getMonth(), today.getDate() + days, hour, minute)
}

/** The date `days` from today, as "YYYY-MM-DD". */
export const day = (days = 0) => dayOf(onDay(days))

export const hoursFromNow = (hours: number) => new Date(now().getTime() + hours * 3_600_000)
