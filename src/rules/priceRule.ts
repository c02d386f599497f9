import { t } from '@/app/i18n'
import { daysInWords, readRule } from './time'

/** Joins three or more consecutive days into a range: "1,2,3,4,5,7" becomes "1-5,7". */
function joinDays(days: string) {
  if (!/^[0-7](,[0-7])*$/.test(days)) return days
  const ranges: number[][] = []
  for (const day of [...new Set(days.split(',').map(digit => Number(digit) || 7))].sort()) {
    if (ranges.at(-1)?.at(-1) === day - 1) ranges.at(-1)!.push(day)
    else ranges.push([day])
  }
  return ranges.map(range => (range.length > 2 ? `${range[0]}-${range.at(-1)}` : range.join())).join()
}

/** The days and hours of a weekly rule as text: "Mon-Fri, Sun from 8:00 to 17:00". */
export function ruleTimes(cron: string) {
  const { from, to, days } = readRule(cron)
  return t('odDo', { days: daysInWords(joinDays(days)).replaceAll(',', ', '), from: `${from}:00`, to: `${to}:00` })
}

/** The weekly rule for the chosen days and hours, as the back end stores it; undefined without days or hours. */
export function cronOf(days: readonly string[], hours: readonly number[]) {
  if (!days.length || !hours.length) return
  return `0 ${Math.min(...hours)}-${Math.max(...hours) + 1} * * ${days.length === 7 ? '*' : [...days].sort().join()}`
}

/** The message key for the time that a court's price covers: half an hour or an hour. */
export const slotLengthText = (court: { reservation_duration: number | null }) => (court.reservation_duration === 30 ? 'pola sata' : 'sat vremena')
