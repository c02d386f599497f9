import dayjs, { type Dayjs } from 'dayjs'
import { clubTime } from '@/app/clubTime'
import { showDate } from '@/app/dates'

/** The periods to choose from in reports, in the order of their buttons. `label` is a message key. */
export const spans = {
  max: { label: 'sve', group: 'max' },
  day: { label: 'danas', group: 'day' },
  yesterday: { label: 'juer', group: 'day' },
  week: { label: 'tjedanDana', group: 'week' },
  last_week: { label: 'protekliTjedan', group: 'week' },
  month: { label: 'mjesecDana', group: 'month' },
  this_month: { label: 'Ovaj mjesec', group: 'month' },
  last_month: { label: 'protekliMjesec', group: 'month' },
  last_365: { label: 'godinaDana', group: 'last_365' },
  this_year: { label: 'ovaGodina', group: 'last_365' },
  last_year: { label: 'prolaGodina', group: 'last_365' },
  custom: { label: 'unesiRaspon', group: 'custom' },
} as const

export type Span = keyof typeof spans
export type PresetSpan = Exclude<Span, 'max' | 'custom'>

/** The first day, and the day after the last. */
type Period = [from: string, to: string]

const bounds: Record<PresetSpan, (today: Dayjs) => [Dayjs, Dayjs]> = {
  day: today => [today, today.add(1, 'day')],
  yesterday: today => [today.subtract(1, 'day'), today],
  week: today => [today.subtract(7, 'day'), today],
  // The last complete week, Monday to Sunday. On a Sunday it ends today.
  last_week: today => {
    const monday = today.subtract(6 + today.day(), 'day')
    return [monday, monday.add(7, 'day')]
  },
  month: today => [today.subtract(1, 'month'), today],
  this_month: today => [today.startOf('month'), today.add(1, 'day')],
  last_month: today => [today.startOf('month').subtract(1, 'month'), today.startOf('month')],
  last_365: today => [today.subtract(1, 'year'), today],
  this_year: today => [today.startOf('year'), today.add(1, 'day')],
  last_year: today => [today.startOf('year').subtract(1, 'year'), today.startOf('year')],
}

export const periodOf = (span: PresetSpan, today = clubTime()) =>
  bounds[span](dayjs(today)).map(day => day.format('YYYY-MM-DD')) as Period

/** The choice that the picker shows for a period such as "2026-05-03,2026-05-06". */
export const spanOf = (period: string, today = clubTime()): Span => {
  if (period === 'Sve') return 'max'
  return (Object.keys(bounds) as PresetSpan[]).find(span => periodOf(span, today).join() === period) ?? 'custom'
}

/** The period from the first to the last picked day, including the last. */
export const periodFrom = ([first, last]: [Date, Date]): Period =>
  [dayjs(first).format('YYYY-MM-DD'), dayjs(last).add(1, 'day').format('YYYY-MM-DD')]

/** The first and the last day of a period such as "2026-05-03,2026-05-06". */
export function daysOf(period: string): [Date, Date] {
  const [from, to] = period.split(',')
  return [dayjs(from).toDate(), dayjs(to).subtract(1, 'day').toDate()]
}

export const periodInText = (period: string) => [...new Set(daysOf(period).map(day => showDate(day)))].join(' — ')
