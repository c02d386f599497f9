import type { PlayingCourt } from '@/models/PlayingCourt'
import { slotStep } from './booking'

/** The rows that the days of several courts share. */
export interface Timetable {
  /** Time code at which the first court opens. */
  first: number
  /** Time code at which the last one closes. */
  last: number
  /** How much time a row stands for, as a time code. */
  step: number
}

type Courts = readonly Pick<PlayingCourt, 'parsed_reservations' | 'reservation_duration'>[]

export function timetableOf(courts: Courts): Timetable {
  const days = courts.flatMap(court => {
    const codes = Object.keys(court.parsed_reservations).map(Number)
    return codes.length ? [{ from: codes[0]!, to: codes.at(-1)! + slotStep(court), step: slotStep(court) }] : []
  })
  if (!days.length) return { first: 0, last: 0, step: 100 }
  const first = Math.floor(Math.min(...days.map(({ from }) => from)) / 100) * 100
  const isWhole = days.every(({ from, step }) => step === 100 && from % 100 === 0)
  return { first, last: Math.max(...days.map(({ to }) => to)), step: isWhole ? 100 : 50 }
}

/** Where a time lies among the rows, as `grid-row` reads it. */
export const rowsOf = ({ first, step }: Timetable, from: number, to: number) => `${(from - first) / step + 1} / ${(to - first) / step + 1}`

/** The whole hours that are named beside the rows. */
export const hoursOf = ({ first, last }: Timetable) => Array.from({ length: Math.ceil((last - first) / 100) }, (_, i) => first + i * 100)
