import { BaseModel } from './BaseModel'

/** An uploaded picture. The request contains the data URL in `media`, the response the address in `link`. */
export class Media extends BaseModel {
  static resource = 'media'
  declare media?: string
  declare title?: string
  declare description?: string
  declare link: string
}
