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

/** English dates begin with the day and count 24 hours, as all others do. */
const dateLanguages: Partial<Record<LocaleCode, string>> = { en: 'en-gb', sr: 'sr-cyrl' }

export const setDateLanguage = (code: LocaleCode) => dayjs.locale(dateLanguages[code] ?? code)

const slavic: readonly LocaleCode[] = ['hr', 'sl', 'sr', 'mk']

/** "Do" is the day with the mark that the language gives it in a date, "8.", "8th" or "8 de"; a dot after the year is for Slavic languages. */
const inLanguage = (pattern: string, day: number) => pattern.replace('YYYY.', slavic.includes(locale.value) ? 'YYYY.' : 'YYYY').replace('Do', () => {
  const mark = locale.value === 'es' ? ' de' : String(dayjs.Ls[dayjs.locale()]!.ordinal?.(day) ?? '').replace(/[[\]\dº]/g, '')
  return mark ? `D[${mark}]` : 'D'
})

type Moment = string | number | Date | null | undefined

/** A date or time as screens show it, such as "DD.MM.YYYY.", "dddd" or "LT", by the club's clock; empty for none. */
export function showDate(value: Moment, pattern = 'DD.MM.YYYY.') {
  const date = dayjs(inClubTime(value) ?? undefined)
  if (value === null || value === undefined || !date.isValid()) return ''
  const text = date.format(inLanguage(pattern, date.date()))
  // Serbian writes months and weekdays small.
  return locale.value === 'sr' ? text.toLowerCase() : text
}

/** The day as the back end reads it, in the club's own time. */
export const dayOf = (value: Moment = clubTime()) => dayjs(inClubTime(value) ?? undefined).format('YYYY-MM-DD')

/** A date without a time, such as a birth date. Some back ends add midnight to it, in UTC or in the club's zone. */
export const plainDay = (date: string) => dayOf(date.replace(/T00:00:00.*/, ''))

/** The moment at which a day of the club begins, as text for the back end. */
export const beginOfDay = (day: string) => momentOf(midnightOf(day)).toISOString()

/** The last moment of a day. */
export const endOfDay = (value: Moment) => dayjs(inClubTime(value) ?? undefined).endOf('day').toDate()

const day = 86_400_000

/** How many of a unit are told before the next larger one takes over. */
const units = [
  ['minute', 60_000, 60],
  ['hour', 3_600_000, 24],
  ['day', day, 61],
  ['month', 30.4 * day, 12],
  ['year', 364.8 * day, Infinity],
] as const

/** Macedonian is the one language whose times not every browser knows. */
const macedonian = {
  minute: ['минута', 'минути'], hour: ['час', 'часа'], day: ['ден', 'дена'], month: ['месец', 'месеци'], year: ['година', 'години'],
}

/** How far away a moment is: "in 3 days", "2 hours ago"; `bare` only "3 days". Empty for none. */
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
