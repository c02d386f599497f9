import dayjs from 'dayjs'
import localizedFormat from 'dayjs/plugin/localizedFormat'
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
import { clubTime, inClubTime } from '@/rules/clubTime'

dayjs.extend(localizedFormat)

export const setDateLanguage = (code: LocaleCode) => dayjs.locale(code === 'sr' ? 'sr-cyrl' : code)

/** "Do" is the day with the mark that the language gives it: "8." or "8th". */
const withMark = (pattern: string, day: number) => pattern.replace('Do', () => {
  const mark = String(dayjs.Ls[dayjs.locale()]!.ordinal?.(day) ?? '').replace(/[[\]\d]/g, '')
  return mark ? `D[${mark}]` : 'D'
})

type Moment = string | number | Date | null | undefined

/** A date or time as screens show it, such as "DD.MM.YYYY.", "dddd" or "LT", by the club's clock; empty for none. */
export function showDate(value: Moment, pattern = 'DD.MM.YYYY.') {
  // Read so that what is shown follows a change of language.
  void locale.value
  const date = dayjs(inClubTime(value) ?? undefined)
  return value !== null && value !== undefined && date.isValid() ? date.format(withMark(pattern, date.date())) : ''
}

/** The day as the back end reads it, in the club's own time. */
export const dayOf = (value: Moment = clubTime()) => dayjs(inClubTime(value) ?? undefined).format('YYYY-MM-DD')
