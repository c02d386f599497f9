import { Table, type Row } from '../engine/table'

/** A file of a league or a tournament. */
export interface DocumentRow extends Row {
  league_id: number | null
  tournament_id: number | null
  title: string
  /** The file name. */
  name: string
  type: string
  bytes: Uint8Array<ArrayBuffer>
}

export const documents = new Table<DocumentRow>()
