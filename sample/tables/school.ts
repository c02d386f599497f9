import { Table, type Row } from '../engine/table'

export interface TrainingGroupRow extends Row {
  name: string
  image: string | null
  club_id: number
  trainers: number[]
  /** User ids, which are also the ids of their singles teams. */
  pupils: number[]
  thread_id: number
  created_at: string
}

export const firstGroup = 200_001

export const trainingGroups = new Table<TrainingGroupRow>(firstGroup)
