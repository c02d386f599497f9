import type { InternalAxiosRequestConfig } from 'axios'
import type { LocationQuery } from 'vue-router'
import { ref } from 'vue'
import { dayOf } from '@/app/dates'
import { http } from '@/app/http'
import type { BaseModel } from '@/models/BaseModel'
import { CourtReservation } from '@/models/CourtReservation'
import { PlayingCourt } from '@/models/PlayingCourt'
import type { Query } from '@/models/query'
import { User } from '@/models/User'
import { toReportedBooking } from '@/rules/clubReport'
import { isRecent } from '@/rules/time'
import { useAuthStore } from '@/store/auth'
import { useClubStore } from '@/store/club'

/** The filters of a report, as in its address: `?period=2026-06-01,2026-07-01&courts=1,2`. */
export interface ReportFilters {
  /** The first day, and the day after the last. */
  period: string
  /** Ids of courts, "all", or "active" to leave out closed ones without bookings. Both words include deleted courts. */
  courts: string
}

export const filtersOf = ({ period, courts }: LocationQuery, defaults: ReportFilters): ReportFilters =>
  ({ period: String(period || defaults.period), courts: String(courts || defaults.courts) })

const pageSize = 200
/** The maximum number of requests at the same time. More of them could time out while they wait for each other. */
const parallelRequests = 4

interface RowOptions<T, R> {
  /** Extracts the needed data of a row. */
  keep: (row: T) => R
  /** Returns true if no further pages are needed. */
  isEnough?: (rows: R[]) => boolean
  /** Receives the loaded part of the list, from 0 to 1. */
  onProgress?: (part: number) => unknown
}

/** Loads all pages of a list. */
async function allRows<T extends BaseModel, R>(query: () => Query<T>, { keep, isEnough, onProgress }: RowOptions<T, R>) {
  const pages: R[][] = []
  let lastPage = 1
  let loadedPages = 0
  async function load(page: number) {
    const { data, meta } = await query().limit(pageSize).page(page).get()
    const rows = data.map(keep)
    pages[page - 1] = rows
    loadedPages++
    onProgress?.(loadedPages / meta.last_page)
    if (page === 1) lastPage = meta.last_page
    if (isEnough?.(rows)) lastPage = 0
  }
  await load(1)
  let next = 2
  async function loadOthers() {
    while (next <= lastPage) await load(next++)
  }
  await Promise.all(Array.from({ length: parallelRequests }, loadOthers)).finally(() => (lastPage = 0))
  return pages.flat()
}

const bookings = () => CourtReservation.where('club', useClubStore().id)

/** Loads the cancellations made in this period, latest first. The bookings may have been for other days. */
async function loadCancelled(period: string) {
  const [from = '', to = ''] = period.split(',')
  const cancelled = await allRows(() => bookings().where('canceled', true).orderBy('-deleted_at'), {
    keep: booking => booking,
    isEnough: rows => rows.some(({ deleted_at }) => dayOf(deleted_at) < from),
  })
  return cancelled.filter(({ deleted_at }) => dayOf(deleted_at) >= from && dayOf(deleted_at) < to)
}

/** Loads the bookings and cancellations for a report. Includes bookings on deleted courts, since they were paid. */
export async function loadReport({ period, courts: selection }: ReportFilters, onProgress?: (part: number) => unknown) {
  const ids = /^\d/.test(selection) ? selection.split(',').map(Number) : undefined
  const [listed, trainers, booked, cancelled] = await Promise.all([
    PlayingCourt.where('is_active', '').all(),
    // The report counts their bookings separately.
    User.where('is_trainer', true).where('club', useClubStore().id).limit(100).all(),
    allRows(() => (ids ? bookings().whereIn('court', ids) : bookings()).include('payments').where('active_between', period), { keep: toReportedBooking, onProgress }),
    loadCancelled(period),
  ])
  const used = new Set([...booked.map(({ court }) => court), ...cancelled.map(({ court }) => court?.id)])
  const courts = listed.filter(({ id, is_active }) => {
    if (ids) return ids.includes(id)
    // Keeps closed courts with bookings: without them, revenue would be missing.
    return selection !== 'active' || is_active || used.has(id)
  })
  const isIncluded = (court = 0) => (court ? courts.some(({ id }) => id === court) : !ids)
  return {
    period,
    courts,
    trainers,
    bookings: booked.filter(({ court }) => isIncluded(court)),
    cancelled: cancelled.filter(({ court }) => isIncluded(court?.id)),
  }
}

export type ClubReport = Awaited<ReturnType<typeof loadReport>>

/** Milliseconds after which a report is loaded again, since colleagues may have changed its figures. */
const maxAge = 5 * 60_000
let last: { key: string; requestedAt: number; report: Promise<ClubReport> } | undefined
/** The number of reports loaded so far. Progress of an older report is ignored. */
let reportCount = 0
/** The loaded part of the last report, from 0 to 1. */
export const loadedPart = ref(0)

export const forgetReport = () => void (last = undefined)

/** Returns the last report if it has the same filters and is recent. Otherwise loads a new one. */
export function lastReport(filters: ReportFilters) {
  const { user } = useAuthStore()
  const key = [useClubStore().id, user && user.id, filters.period, filters.courts].join(' ')
  if (last?.key !== key || !isRecent(last.requestedAt, maxAge)) {
    reportCount++
    const id = reportCount
    loadedPart.value = 0
    const showProgress = (part: number) => {
      if (id === reportCount) loadedPart.value = part
    }
    last = { key, requestedAt: Date.now(), report: loadReport(filters, showProgress) }
    last.report.catch(forgetReport)
  }
  return last.report
}

/** Discards the last report after requests that may have changed its figures, even if they failed. */
function forgetAfter(request?: InternalAxiosRequestConfig) {
  if (request?.method !== 'get' && /reservation|court|working_hours/.test(request?.url ?? '')) forgetReport()
}

http.interceptors.response.use(response => {
  forgetAfter(response.config)
  return response
}, error => {
  forgetAfter(error.config)
  throw error
})
