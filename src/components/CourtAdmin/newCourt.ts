import { PlayingCourt } from '@/models/PlayingCourt'
import type { Sport } from '@/models/Sport'
import type { Surface } from '@/models/Surface'
import type { WorkingHours } from '@/models/WorkingHours'

/** The form data of a new court. null: not entered yet. */
export const newCourt = () => ({
  name: '',
  reservation_duration: null as PlayingCourt['reservation_duration'] | null,
  reservation_hole: true as boolean | 0 | 1,
  reservation_confirmation: false,
  show_on_velmora: true,
  surface: {} as Partial<Surface>,
  is_active: true,
  order: 0,
  type: null as PlayingCourt['type'] | null,
  /** A cropped picture as a data URL. */
  image: null as string | null,
  /** The link of a stored picture, such as a copied court's. */
  hero_image: null as string | null,
  lights: null as boolean | null,
  working_hours: [] as WorkingHours[],
  sports: [] as Sport[],
})
export type CourtDraft = ReturnType<typeof newCourt>

/** For each question, by its heading (a message key): whether it has been answered. */
const answered = {
  nazivTerena: ({ name }: CourtDraft) => name.trim() !== '',
  terenUFunkciji: () => true,
  vrstaTerena: ({ type }: CourtDraft) => type !== null,
  reflektori: ({ lights }: CourtDraft) => lights !== null,
  potvrdaRezervacije: () => true,
  vrstaPodloge: ({ surface }: CourtDraft) => surface.id !== undefined,
  rezervacije: ({ reservation_duration }: CourtDraft) => reservation_duration !== null,
}

export type Question = keyof typeof answered

export const questions = Object.keys(answered) as Question[]

export const isAnswered = (court: CourtDraft, question: Question) => answered[question](court)

/** Returns the id of the club's newest court with this name, to check whether a new court was saved. */
export const newestNamed = async (name: string) =>
  (await PlayingCourt.query().all()).filter(court => court.name === name).map(({ id }) => id).sort((one, other) => other - one)[0]
