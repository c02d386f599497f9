import type { LocationQuery } from 'vue-router'
import { dayOf } from '@/app/dates'
import type { BaseModel } from '@/models/BaseModel'
import { CourtReservation } from '@/models/CourtReservation'
import { PlayingCourt } from '@/models/PlayingCourt'
import type { Query } from '@/models/query'
import { useClubStore } from '@/store/club'

/** What a report is about, as its address has it: `?period=2026-06-01,2026-07-01&courts=1,2`. */
export interface ReportQuestion {
  /** The days from the first up to the second. */
  period: string
  /** Ids, or every court that the club has or had; "active" leaves out the closed ones. */
  courts: string
}

export const questionOf = ({ period, courts }: LocationQuery, otherwise: ReportQuestion): ReportQuestion =>
  ({ period: String(period || otherwise.period), courts: String(courts || otherwise.courts) })

const pageSize = 200

/** All pages of a list, for figures that take in every row. */
async function allRows<T extends BaseModel>(ask: () => Query<T>) {
  const { data, meta } = await ask().limit(pageSize).page(1).get()
  const others = await Promise.all(Array.from({ length: meta.last_page - 1 }, (_, i) => ask().limit(pageSize).page(i + 2).get()))
  return [...data, ...others.flatMap(page => page.data)]
}

const bookings = () => CourtReservation.where('club', useClubStore().id)

/** What was cancelled on these days, for whichever day it was booked. The last one comes first. */
async function loadCancelled(period: string) {
  const [from = '', to = ''] = period.split(',')
  const cancelled: CourtReservation[] = []
  for (let page = 1, last = 1; page <= last; page++) {
    const { data, meta } = await bookings().where('canceled', true).orderBy('-deleted_at').limit(pageSize).page(page).get()
    cancelled.push(...data)
    const isBefore = data.some(({ deleted_at }) => dayOf(deleted_at) < from)
    last = isBefore ? page : meta.last_page
  }
  return cancelled.filter(({ deleted_at }) => dayOf(deleted_at) >= from && dayOf(deleted_at) < to)
}

/** The bookings that a report is made of, and what was cancelled meanwhile. Money taken for a court that was deleted since stays in it. */
export async function loadReport({ period, courts: wanted }: ReportQuestion) {
  const ids = /^\d/.test(wanted) ? wanted.split(',').map(Number) : undefined
  const [listed, booked, cancelled] = await Promise.all([
    PlayingCourt.where('is_active', wanted === 'active' ? 1 : '').all(),
    allRows(() => (ids ? bookings().whereIn('court', ids) : bookings()).include('payments').where('active_between', period)),
    loadCancelled(period),
  ])
  const courts = ids ? listed.filter(({ id }) => ids.includes(id)) : listed
  const isMeant = ({ court }: CourtReservation) => (court ? courts.some(({ id }) => id === court.id) : !ids)
  return { period, courts, bookings: booked.filter(isMeant), cancelled: cancelled.filter(isMeant) }
}

export type ClubReport = Awaited<ReturnType<typeof loadReport>>
