import { BaseModel } from './BaseModel'

export interface ReportNote {
  title: string
  description: string
}

/** A row of the questionnaire. `name` is a message key. */
export type ReportRow = { name: string; heading: true } | { name: string; score: number }

export interface ReportBody {
  notes: ReportNote[]
  questionary: ReportRow[]
}

/** A trainer's report on a pupil after a training. Requests contain the complete `player`, `trainer`, `school_group` and `reservation`. */
export class SchoolPerformance extends BaseModel {
  static resource = 'school_performance'
  declare id: number
  declare data: ReportBody
  declare created_at: string
  /** The start of the training. */
  declare from: string
}
