import { t } from '@/app/i18n'

/**
 * Whether a time is at most `span` milliseconds ago. Returns false for a future time, which was saved while the device's
 * clock was wrong.
 */
export function isRecent(moment: number | null, span: number) {
  const age = Date.now() - (moment ?? -Infinity)
  return age >= 0 && age <= span
}

/**
 * Converts a time code, which is hours × 100: 10:30 is 1050. Returns the hour as a number, or, with minutes, a text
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

/** Reads a weekly rule such as "0 8-22 * * 1-5": the hours at which it begins and ends, and its days, such as "1-5". */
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
