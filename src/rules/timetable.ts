import type { PlayingCourt } from '@/models/PlayingCourt'
import { slotLengthOf } from './booking'

/** The rows of a table that shows the same day of several courts. */
export interface Timetable {
  /** Time code at which the first court opens. */
  first: number
  /** Time code at which the last one closes. */
  last: number
  /** The time covered by a row, as a time code. */
  step: number
}

type Courts = readonly Pick<PlayingCourt, 'parsed_reservations' | 'reservation_duration'>[]

export function timetableOf(courts: Courts): Timetable {
  const days = courts.flatMap(court => {
    const codes = Object.keys(court.parsed_reservations).map(Number)
    return codes.length ? [{ from: codes[0]!, to: codes.at(-1)! + slotLengthOf(court), step: slotLengthOf(court) }] : []
  })
  if (!days.length) return { first: 0, last: 0, step: 100 }
  const first = Math.floor(Math.min(...days.map(({ from }) => from)) / 100) * 100
  const isWhole = days.every(({ from, step }) => step === 100 && from % 100 === 0)
  return { first, last: Math.max(...days.map(({ to }) => to)), step: isWhole ? 100 : 50 }
}

/** The rows for a period of time, as a value for the CSS property `grid-row`. */
export const rowsOf = ({ first, step }: Timetable, from: number, to: number) => `${(from - first) / step + 1} / ${(to - first) / step + 1}`

/** The time codes of the whole hours, as labels for the rows. */
export const hoursOf = ({ first, last }: Timetable) => Array.from({ length: Math.ceil((last - first) / 100) }, (_, i) => first + i * 100)
