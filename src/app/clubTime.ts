import { shallowRef } from 'vue'
import { settings } from './settings'

const zone = settings.clubTimeZone
const zoneHere = () => Intl.DateTimeFormat().resolvedOptions().timeZone
/** Whoever travels opens the application again in another zone, and what it shows follows. */
const deviceZone = shallowRef(zoneHere())
document.addEventListener('visibilitychange', () => (deviceZone.value = zoneHere()))

const clock = new Intl.DateTimeFormat('en', {
  timeZone: zone, hourCycle: 'h23', year: 'numeric', month: 'numeric', day: 'numeric', hour: 'numeric', minute: 'numeric', second: 'numeric',
})

/**
 * What the clock on the club's wall shows, now or at a moment that the back end names. Every `Date` with which
 * screens work is such a time: its hours and its day are the club's, wherever the browser is.
 */
export function clubTime(moment: string | number | Date = Date.now()) {
  const date = new Date(moment)
  if (deviceZone.value === zone || Number.isNaN(date.getTime())) return date
  const { year, month, day, hour, minute, second } = Object.fromEntries(clock.formatToParts(date).map(({ type, value }) => [type, Number(value)]))
  return new Date(year!, month! - 1, day, hour, minute, second)
}

/** The moment at which the club's clock shows a time: what the back end is told, and what hours are counted from. */
export function momentOf(time: Date) {
  const ahead = (moment: number) => clubTime(moment).getTime() - moment
  // Asked twice, as the clocks may change in between.
  return new Date(time.getTime() - ahead(time.getTime() - ahead(time.getTime())))
}

/** The time at which a day ("YYYY-MM-DD") begins: another `Date` once the device is in another zone. */
export function midnightOf(day: string) {
  void deviceZone.value
  return new Date(`${day}T00:00`)
}

const namesZone = /T.*(Z|[+-]\d\d:?\d\d)$/

/** Days and times without a zone are the club's already. */
export const inClubTime = <T>(value: T) => (typeof value === 'number' || (typeof value === 'string' && namesZone.test(value)) ? clubTime(value) : value)
