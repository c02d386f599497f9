import { PlayingCourt } from '@/models/PlayingCourt'
import type { Sport } from '@/models/Sport'
import type { Surface } from '@/models/Surface'
import type { WorkingHours } from '@/models/WorkingHours'

/** A court while its questions are being answered; null: not yet. */
export interface CourtDraft {
  name: string
  is_active: boolean
  show_on_velmora: boolean
  /** A cropped picture as a data URL. */
  image: string | null
  /** The link of a stored picture, such as a copied court's. */
  hero_image: string | null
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
  hero_image: null,
  lights: null,
  working_hours: [],
  sports: [],
})

/** The questions by their headings, and whether each is answered. */
const answers: Record<string, (court: CourtDraft) => boolean> = {
  nazivTerena: ({ name }) => name.trim() !== '',
  terenUFunkciji: () => true,
  vrstaTerena: ({ type }) => type !== null,
  reflektori: ({ lights }) => lights !== null,
  potvrdaRezervacije: () => true,
  vrstaPodloge: ({ surface }) => surface.id !== undefined,
  rezervacije: ({ reservation_duration }) => reservation_duration !== null,
}

export const questions = Object.keys(answers)

export const isAnswered = (court: CourtDraft, question: number) => answers[questions[question]!]?.(court) ?? false

/** The club's newest court of a name: what tells whether one was made. */
export const newestNamed = async (name: string) =>
  (await PlayingCourt.query().all()).filter(court => court.name === name).map(({ id }) => id).sort((one, other) => other - one)[0]
