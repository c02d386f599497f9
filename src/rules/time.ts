import { t } from '@/app/i18n'

/** Whether something was done in the last so many milliseconds. What lies in the future was noted while the device's clock was wrong. */
export function isRecent(moment: number | null, span: number) {
  const age = Date.now() - (moment ?? -Infinity)
  return age >= 0 && age <= span
}

/**
 * Time codes count hours in hundreds, so half past ten is 1050. Answers the hour, or with minutes a text
 * such as "10:30".
 */
export function parseTime(code: number): number
export function parseTime(code: number, withMinutes: true): string
export function parseTime(code: number, withMinutes?: boolean) {
  const minutes = Math.round((code * 60) / 100)
  const hour = Math.floor(minutes / 60)
  return withMinutes ? `${hour}:${String(minutes % 60).padStart(2, '0')}` : hour
}

const dayNames = ['Nedjelja', 'Ponedjeljak', 'Utorak', 'Srijeda', 'Četvrtak', 'Petak', 'Subota', 'Nedjelja']

/** A weekly rule such as "0 8-22 * * 1-5": the hours from which and to which it holds, and its days as written. */
export function readRule(rule: string) {
  const [, hours = '', , , days = ''] = rule.split(' ')
  const [from = 0, to = 0] = hours.split('-').map(Number)
  return { from, to, days }
}

/** The days of a weekly rule in words: "1-5" is "Mon-Fri". */
export const daysInWords = (days: string) => (days === '*' ? t('Svaki dan') : days.replace(/[0-7]/g, day => t(dayNames[Number(day)]!).slice(0, 3)))

/** A weekly rule in words: its days as "Mon-Fri", its hours as "8:00 - 22:00". */
export function parseCron(rule: string, mode: 'days' | 'hours') {
  const { from, to, days } = readRule(rule)
  return mode === 'hours' ? `${from}:00 - ${to}:00` : daysInWords(days)
}
