import { BaseModel } from './BaseModel'

/** A file of a league or a tournament, visible to its players. */
export class CompetitionDocument extends BaseModel {
  static resource = 'document'
  declare id: number
  declare title: string
  /** The file's link. */
  declare path: string
  /** The file to upload. Only sent, never returned. */
  declare file?: File
}
