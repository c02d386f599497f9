import type { Attendance } from '@/models/Attendance'
import type { ReportBody, ReportNote, ReportRow } from '@/models/SchoolPerformance'
import type { Pupil, PupilPlan } from '@/models/TrainingGroup'
import type { User } from '@/models/User'

/** Headings with their items, as message keys. Stored reports contain these names, so don't change them. */
const questionnaire: Record<string, readonly string[]> = {
  'Progress': ['Overall progress of the player'],
  'Serve and Return - Tactical Objective': [
    'Starts the point with a reliable serve', 'Places the serve to both sides', 'Returns most serves deep into the court',
  ],
  'Serve and Return - Technical Checkpoints': [
    'Tosses the ball to a steady height', 'Keeps balance through the whole serve', 'Shortens the backswing on the return',
  ],
  'Rally - Tactical Objective': [
    'Keeps the ball in play under pressure', 'Moves the opponent from side to side', 'Varies the height and depth of shots',
    'Attacks short balls at the right moment', 'Recovers to a good position after each shot',
  ],
  'Rally - Technical Checkpoints': [
    'Prepares the racket early', 'Uses the right grip for each stroke', 'Hits the ball in front of the body',
    'Finishes each stroke with a full follow-through', 'Adjusts to the ball with small steps',
  ],
  'Net Game - Tactical Objective': [
    'Approaches the net behind a strong shot', 'Places volleys into the open court', 'Covers the most likely passing shot',
    'Finishes the point with a confident smash',
  ],
  'Net Game - Technical Checkpoints': ['Makes a split step before the volley', 'Keeps the racket head above the wrist', 'Volleys with a short and firm swing'],
  'Does the player...?': [
    'Listen to the coach and follow advice', 'Respect opponents, partners and the rules', 'Stay calm after losing a point', 'Work hard in every training session',
  ],
}

export const emptyNote = () => ({ title: '', description: '' })

export const blankReport = (): ReportBody => ({
  notes: [emptyNote()],
  questionary: Object.entries(questionnaire).flatMap(([name, items]): ReportRow[] => [
    { name, heading: true },
    ...items.map(item => ({ name: item, score: 0 })),
  ]),
})

const has = (notes: readonly ReportNote[], { title, description }: ReportNote) =>
  notes.some(note => note.title === title && note.description === description)
const scoreOf = (row: ReportRow | undefined) => (row && 'score' in row ? row.score : undefined)

/**
 * Merges a trainer's report with changes that another trainer saved since it was opened. Keeps the notes of both. If
 * both changed a score, `own` wins.
 */
export const mergeReports = (stored: ReportBody, opened: ReportBody, own: ReportBody): ReportBody => ({
  notes: [
    ...stored.notes.filter(note => !has(opened.notes, note) && !has(own.notes, note)),
    ...own.notes.filter(note => !has(opened.notes, note) || has(stored.notes, note)),
  ],
  questionary: own.questionary.map((row, i) => (scoreOf(row) === scoreOf(opened.questionary[i]) ? stored.questionary[i] ?? row : row)),
})

/** Whether the user is the pupil or one of their parents. */
export const isPupilOrParent = (user: Pick<User, 'id' | 'children'> | undefined, pupil: number) =>
  pupil === user?.id || Boolean(user?.children?.some(({ id }) => id === pupil))

/** The pupil's user id, which attendance and reports use. `id` is the id of their team. */
export const pupilId = (pupil: Pick<Pupil, 'id' | 'players'>) => pupil.players[0]?.id ?? pupil.id

/**
 * The trainings held, and whether the pupil came. A future training only counts if the pupil is already marked present.
 * `missed` is in per cent.
 */
export function attendanceOf<T extends { id: number; from: string }>(trainings: readonly T[], attendances: readonly Pick<Attendance, 'reservation_id'>[], now = Date.now()) {
  const attended = new Set(attendances.map(({ reservation_id }) => reservation_id))
  const held = trainings
    .filter(({ id, from }) => attended.has(id) || Date.parse(from) <= now)
    .map(training => ({ training, came: attended.has(training.id) }))
  const count = held.filter(({ came }) => came).length
  return { held, count, missed: held.length ? Math.round(((held.length - count) / held.length) * 100) : 0 }
}

export const isPaused = (plan: Pick<PupilPlan, 'status' | 'is_paused'>) => plan.status !== 'active' || plan.is_paused === 1
