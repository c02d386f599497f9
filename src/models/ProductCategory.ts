import { BaseModel } from './BaseModel'

/** A group of products, shared by all clubs. */
export class ProductCategory extends BaseModel {
  static resource = 'product_category'
  declare id: number
  declare name: string
  declare description: string
  /** A link; to change the picture, send a data URL. */
  declare image: string | null
}
