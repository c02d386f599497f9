import { t } from '@/app/i18n'
import { daysInWords, readRule } from './time'

/** Three neighbours and more are told as a span: "1,2,3,4,5,7" is "1-5,7". */
function spanned(days: string) {
  if (!/^[0-7](,[0-7])*$/.test(days)) return days
  const spans: number[][] = []
  for (const day of [...new Set(days.split(',').map(digit => Number(digit) || 7))].sort()) {
    if (spans.at(-1)?.at(-1) === day - 1) spans.at(-1)!.push(day)
    else spans.push([day])
  }
  return spans.map(span => (span.length > 2 ? `${span[0]}-${span.at(-1)}` : span.join())).join()
}

/** When a weekly rule holds, as a sentence begins: "Mon-Fri, Sun from 8:00 to 17:00". */
export function ruleTimes(cron: string) {
  const { from, to, days } = readRule(cron)
  return t('odDo', { days: daysInWords(spanned(days)).replaceAll(',', ', '), from: `${from}:00`, to: `${to}:00` })
}

/** The rule that the back end makes of chosen days and hours; none while either is missing. */
export function cronOf(days: readonly string[], hours: readonly number[]) {
  if (!days.length || !hours.length) return
  return `0 ${Math.min(...hours)}-${Math.max(...hours) + 1} * * ${days.length === 7 ? '*' : [...days].sort().join()}`
}

/** What a price is paid for, as a message key. */
export const slotLength = (court: { reservation_duration: number | null }) => (court.reservation_duration === 30 ? 'pola sata' : 'sat vremena')
