import type { BaseModel } from '@/models/BaseModel'
import { CourtReservation } from '@/models/CourtReservation'
import { PlayingCourt } from '@/models/PlayingCourt'
import type { Query } from '@/models/query'

/** What a report is about: some courts, and the days from the first up to the second. */
export interface ReportQuestion {
  courts: readonly number[]
  period: string
}

const pageSize = 200

/** All pages of a list, for figures that take in every row. */
async function allRows<T extends BaseModel>(ask: () => Query<T>) {
  const { data, meta } = await ask().limit(pageSize).page(1).get()
  const others = await Promise.all(Array.from({ length: meta.last_page - 1 }, (_, i) => ask().limit(pageSize).page(i + 2).get()))
  return [...data, ...others.flatMap(page => page.data)]
}

/** The bookings that a report is made of, and those that were cancelled. */
export async function loadReport({ courts, period }: ReportQuestion) {
  const ask = () => CourtReservation.include('payments').where('active_between', period).whereIn('court', courts)
  const [bookings, cancelled] = courts.length ? await Promise.all([allRows(ask), allRows(() => ask().where('canceled', true))]) : [[], []]
  return { bookings, cancelled, period: period.split(',') as [string, string] }
}

/** The report of all courts that the club has. */
export async function loadWholeReport(period: string) {
  const courts = await PlayingCourt.query().all()
  return loadReport({ courts: courts.map(({ id }) => id), period })
}

export type ClubReport = Awaited<ReturnType<typeof loadReport>>
