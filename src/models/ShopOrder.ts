import { BaseModel } from './BaseModel'

/** What one buyer ordered in a club's shop. */
export class ShopOrder extends BaseModel {
  static resource = 'order'
  declare id: number
}
