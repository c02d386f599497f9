import type { PlayingCourt } from '@/models/PlayingCourt'
import type { Sport } from '@/models/Sport'
import type { Surface } from '@/models/Surface'
import type { WorkingHours } from '@/models/WorkingHours'

/** A court while its questions are being answered; null: not yet. */
export interface CourtDraft {
  id?: number
  name: string
  is_active: boolean
  show_on_velmora: boolean
  /** A cropped picture as a data URL. */
  image: string | null
  type: PlayingCourt['type'] | null
  lights: boolean | null
  reservation_confirmation: boolean
  surface: Partial<Surface>
  sports: Sport[]
  reservation_duration: PlayingCourt['reservation_duration'] | null
  reservation_hole: boolean | 0 | 1
  order: number
  working_hours: WorkingHours[]
}

export const newCourt = (): CourtDraft => ({
  name: '',
  reservation_duration: null,
  reservation_hole: true,
  reservation_confirmation: false,
  show_on_velmora: true,
  surface: {},
  is_active: true,
  order: 0,
  type: null,
  image: null,
  lights: null,
  working_hours: [],
  sports: [],
})

/** Whether each question is answered, in their order. */
const answers: ((court: CourtDraft) => boolean)[] = [
  ({ name }) => name.trim() !== '',
  () => true,
  ({ type }) => type !== null,
  ({ lights }) => lights !== null,
  () => true,
  ({ surface }) => surface.id !== undefined,
  ({ reservation_duration }) => reservation_duration !== null,
]

/** How many questions there are before the prices. */
export const questions = answers.length

export const isAnswered = (court: CourtDraft, question: number) => answers[question - 1]?.(court) ?? false
