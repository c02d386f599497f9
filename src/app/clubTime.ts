import { shallowRef } from 'vue'
import { settings } from './settings'

const zone = settings.clubTimeZone
const findDeviceZone = () => Intl.DateTimeFormat().resolvedOptions().timeZone
/** The device's time zone. It changes when the user travels, and all shown times are then updated. */
const deviceZone = shallowRef(findDeviceZone())
document.addEventListener('visibilitychange', () => (deviceZone.value = findDeviceZone()))

const clock = new Intl.DateTimeFormat('en', {
  timeZone: zone, hourCycle: 'h23', year: 'numeric', month: 'numeric', day: 'numeric', hour: 'numeric', minute: 'numeric', second: 'numeric',
})

/**
 * Converts a moment to the club's local time; now by default. All screens work with such dates: `getHours()` returns
 * the hour in the club, wherever the browser is.
 */
export function clubTime(moment: string | number | Date = Date.now()) {
  const date = new Date(moment)
  if (deviceZone.value === zone || Number.isNaN(date.getTime())) return date
  const { year, month, day, hour, minute, second } = Object.fromEntries(
    clock.formatToParts(date).map(({ type, value }) => [type, Number(value)]),
  )
  const time = new Date(year!, month! - 1, day, hour, minute, second)
  // The constructor adds 1900 to years below 100. While a user types 2027, the field contains the years 2, 20 and 202.
  if (year! < 100) time.setFullYear(year!)
  return time
}

/** Converts the club's local time back to the actual moment, for the back end or to compare it with `Date.now()`. */
export function momentOf(time: Date) {
  const offset = (moment: number) => clubTime(moment).getTime() - moment
  // The first offset may be wrong on the night when the clocks change. The second is right.
  return new Date(time.getTime() - offset(time.getTime() - offset(time.getTime())))
}

/** The start of a day ("YYYY-MM-DD") in the club's local time. */
export function midnightOf(day: string) {
  // Makes computed values depend on the device's time zone.
  void deviceZone.value
  return new Date(`${day}T00:00`)
}

const hasZone = /T.*(Z|[+-]\d\d:?\d\d)$/

/** Converts a value to the club's local time. Days and times without a zone already are in it. */
export const inClubTime = <T>(value: T) => (typeof value === 'number' || (typeof value === 'string' && hasZone.test(value)) ? clubTime(value) : value)
