import { BaseModel } from './BaseModel'

/** An uploaded picture: `media` is its data URL, the answer's `link` its address. */
export class Media extends BaseModel {
  static resource = 'media'
  declare media?: string
  declare title?: string
  declare description?: string
  declare link: string
}
