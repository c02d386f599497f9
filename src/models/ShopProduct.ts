import { settings } from '@/app/settings'
import { BaseModel } from './BaseModel'
import type { ProductCategory } from './ProductCategory'

/** A product of a club: goods, a service, racquet stringing, or a string. */
export class ShopProduct extends BaseModel {
  static resource = 'product'
  declare id: number
  declare club_id: number
  declare name: string
  /** Plain text. */
  declare description: string
  declare price: number | null
  declare tax_percent: number | null
  /** Only sent, never returned. Overrides `category_id`. */
  declare category?: Pick<ProductCategory, 'id'> | ''
  declare category_id: number | null
  declare type: 'simple' | 'variable' | 'bundle'
  /** null: goods; "": a string for racquets. */
  declare special: 'service' | 'stringing' | '' | null
  declare status: 'active' | 'draft'
  /** The id of a new uploaded picture. Only sent, never returned. */
  declare image?: number | null
  declare image_id: number | null
  declare main_image: { link: string } | null

  /** The club's stringing service, which is its first product of that type; undefined: the club doesn't string racquets. */
  static async stringingService(clubId: number) {
    const [service] = await ShopProduct.where('club', clubId).where('special', 'stringing').all()
    return service
  }

  static strings(clubId: number) {
    return ShopProduct.where('special', '').where('club', clubId).where('category', settings.stringsCategoryId || 0)
  }
}
