import { BaseModel } from './BaseModel'

export interface ReportNote {
  title: string
  description: string
}

/** A row of the questionnaire; its name is a message key. */
export type ReportRow = { name: string; heading: true } | { name: string; score: number }

export interface ReportBody {
  notes: ReportNote[]
  questionary: ReportRow[]
}

/** What a trainer says of a pupil after a training. It is sent with the whole `player`, `trainer`, `school_group` and `reservation`. */
export class SchoolPerformance extends BaseModel {
  static resource = 'school_performance'
  declare id: number
  declare data: ReportBody
  declare created_at: string
  /** When the training began. */
  declare from: string
}
