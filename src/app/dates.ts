import dayjs from 'dayjs'
import localizedFormat from 'dayjs/plugin/localizedFormat'
import 'dayjs/locale/en-gb'
import 'dayjs/locale/hr'
import 'dayjs/locale/sl'
import 'dayjs/locale/sr-cyrl'
import 'dayjs/locale/mk'
import 'dayjs/locale/it'
import 'dayjs/locale/es'
import 'dayjs/locale/de'
import 'dayjs/locale/fr'
import type { LocaleCode } from './i18n'
import { locale } from './i18n'
import { clubTime, inClubTime, midnightOf, momentOf } from './clubTime'

dayjs.extend(localizedFormat)

/** British English: dates begin with the day and the clock has 24 hours, as in the other languages. */
const dateLanguages: Partial<Record<LocaleCode, string>> = { en: 'en-gb', sr: 'sr-cyrl' }

export const setDateLanguage = (code: LocaleCode) => dayjs.locale(dateLanguages[code] ?? code)

const slavic: readonly LocaleCode[] = ['hr', 'sl', 'sr', 'mk']

/**
 * Adapts a pattern to the language: "Do" becomes "8.", "8th" or "8 de". Only Slavic languages have a dot after the
 * year.
 */
const inLanguage = (pattern: string, day: number) => pattern.replace('YYYY.', slavic.includes(locale.value) ? 'YYYY.' : 'YYYY').replace('Do', () => {
  const suffix = locale.value === 'es' ? ' de' : String(dayjs.Ls[dayjs.locale()]!.ordinal?.(day) ?? '').replace(/[[\]\dº]/g, '')
  return suffix ? `D[${suffix}]` : 'D'
})

type Moment = string | number | Date | null | undefined

/** Formats a date or time in the club's time zone, such as "DD.MM.YYYY.", "dddd" or "LT". Empty without a date. */
export function showDate(value: Moment, pattern = 'DD.MM.YYYY.') {
  const date = dayjs(inClubTime(value) ?? undefined)
  if (value === null || value === undefined || !date.isValid()) return ''
  const text = date.format(inLanguage(pattern, date.date()))
  // Serbian months and weekdays are lower case.
  return locale.value === 'sr' ? text.toLowerCase() : text
}

/** Formats a moment in the device's time zone: messages and notifications show the user's own time, as in other chats. */
export const showDeviceDate = (moment: string, pattern?: string) => showDate(new Date(moment), pattern)

/** Formats a day for the back end, "YYYY-MM-DD", in the club's time zone. Today by default. */
export const dayOf = (value: Moment = clubTime()) => dayjs(inClubTime(value) ?? undefined).format('YYYY-MM-DD')

/**
 * Formats a date without a time, such as a birth date. Some back ends add midnight, in UTC or in the club's time zone.
 */
export const plainDay = (date: string) => dayOf(date.replace(/T00:00:00.*/, ''))

/** The start of a day in the club's time zone, as text for the back end. */
export const beginOfDay = (day: string) => momentOf(midnightOf(day)).toISOString()

/** The last millisecond of a day. */
export const endOfDay = (value: Moment) => dayjs(inClubTime(value) ?? undefined).endOf('day').toDate()

const day = 86_400_000

/** Each unit, its length in milliseconds, and the number from which the next larger unit is used. */
const units = [
  ['minute', 60_000, 60],
  ['hour', 3_600_000, 24],
  ['day', day, 61],
  ['month', 30.4 * day, 12],
  ['year', 364.8 * day, Infinity],
] as const

/** Singular and plural of the units, since not all browsers support Macedonian. */
const macedonian = {
  minute: ['минута', 'минути'], hour: ['час', 'часа'], day: ['ден', 'дена'], month: ['месец', 'месеци'], year: ['година', 'години'],
}

/** The time until or since a date: "in 3 days", "2 hours ago"; with `bare` only "3 days". Empty without a date. */
export function showDistance(value: Moment, bare = false) {
  const date = dayjs(inClubTime(value) ?? undefined)
  if (value === null || value === undefined || !date.isValid()) return ''
  const distance = date.valueOf() - clubTime().getTime()
  const [unit, length] = units.find(([, size, limit]) => Math.abs(distance) / size < limit)!
  const count = Math.max(Math.floor(Math.abs(distance) / length), 1)
  if (locale.value === 'mk') {
    const span = `${count} ${macedonian[unit][count % 10 === 1 && count % 100 !== 11 ? 0 : 1]}`
    return bare ? span : `${distance < 0 ? 'пред' : 'за'} ${span}`
  }
  if (bare) return new Intl.NumberFormat(locale.value, { style: 'unit', unit, unitDisplay: 'long' }).format(count)
  return new Intl.RelativeTimeFormat(locale.value).format(distance < 0 ? -count : count, unit)
}
