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
import { reported } from '@/rules/clubReport'
import { isRecent } from '@/rules/time'
import { useAuthStore } from '@/store/auth'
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
/** So many pages are under way at a time. The others wait here, where their time doesn't run out. */
const abreast = 4

interface Reading<T, R> {
  /** What is kept of a row. */
  keep: (row: T) => R
  /** No further page is wanted. */
  isEnough?: (rows: R[]) => boolean
  /** Hears what part of the list is there, up to 1. */
  tell?: (part: number) => unknown
}

/** All pages of a list, for figures that take in every row. */
async function allRows<T extends BaseModel, R>(ask: () => Query<T>, { keep, isEnough, tell }: Reading<T, R>) {
  const pages: R[][] = []
  let last = 1
  let there = 0
  async function load(page: number) {
    const { data, meta } = await ask().limit(pageSize).page(page).get()
    const rows = pages[page - 1] = data.map(keep)
    tell?.(++there / meta.last_page)
    if (page === 1) last = meta.last_page
    if (isEnough?.(rows)) last = 0
  }
  await load(1)
  let next = 2
  async function loadOthers() {
    while (next <= last) await load(next++)
  }
  await Promise.all(Array.from({ length: abreast }, loadOthers)).finally(() => (last = 0))
  return pages.flat()
}

const bookings = () => CourtReservation.where('club', useClubStore().id)

/** What was cancelled on these days, for whichever day it was booked. The last one comes first. */
async function loadCancelled(period: string) {
  const [from = '', to = ''] = period.split(',')
  const cancelled = await allRows(() => bookings().where('canceled', true).orderBy('-deleted_at'), {
    keep: booking => booking,
    isEnough: rows => rows.some(({ deleted_at }) => dayOf(deleted_at) < from),
  })
  return cancelled.filter(({ deleted_at }) => dayOf(deleted_at) >= from && dayOf(deleted_at) < to)
}

/** The bookings that a report is made of, and what was cancelled meanwhile. Money taken for a court that was deleted since stays in it. */
export async function loadReport({ period, courts: wanted }: ReportQuestion, tell?: (part: number) => unknown) {
  const ids = /^\d/.test(wanted) ? wanted.split(',').map(Number) : undefined
  const [listed, trainers, booked, cancelled] = await Promise.all([
    PlayingCourt.where('is_active', wanted === 'active' ? 1 : '').all(),
    // Their bookings count apart.
    User.where('is_trainer', true).where('club', useClubStore().id).limit(100).all(),
    allRows(() => (ids ? bookings().whereIn('court', ids) : bookings()).include('payments').where('active_between', period), { keep: reported, tell }),
    loadCancelled(period),
  ])
  const courts = ids ? listed.filter(({ id }) => ids.includes(id)) : listed
  const isMeant = (court = 0) => (court ? courts.some(({ id }) => id === court) : !ids)
  return { period, courts, trainers, bookings: booked.filter(({ court }) => isMeant(court)), cancelled: cancelled.filter(({ court }) => isMeant(court?.id)) }
}

export type ClubReport = Awaited<ReturnType<typeof loadReport>>

/** For so many milliseconds a report is good enough for who looks closer at it: colleagues may have changed its figures. */
const freshness = 5 * 60_000
let last: { name: string; asked: number; report: Promise<ClubReport> } | undefined
let current = 0

/** What part of the last report is there, up to 1. */
export const loadedPart = ref(0)

export const forgetReport = () => void (last = undefined)

/** The last report as it is, if it answers the same question, else a new one. */
export function lastReport(question: ReportQuestion) {
  const { user } = useAuthStore()
  const name = [useClubStore().id, user && user.id, question.period, question.courts].join(' ')
  if (last?.name !== name || !isRecent(last.asked, freshness)) {
    const mine = ++current
    loadedPart.value = 0
    last = { name, asked: Date.now(), report: loadReport(question, part => mine === current && (loadedPart.value = part)) }
    last.report.catch(forgetReport)
  }
  return last.report
}

/** Bookings, their payments and courts that are saved here change the figures, perhaps also when no answer comes. */
function forgetAfter(request?: InternalAxiosRequestConfig) {
  if (request?.method !== 'get' && /reservation|court|working_hours/.test(request?.url ?? '')) forgetReport()
}

http.interceptors.response.use(answer => {
  forgetAfter(answer.config)
  return answer
}, error => {
  forgetAfter(error.config)
  throw error
})
