import { settings } from '@/app/settings'
import { BaseModel } from './BaseModel'
import type { ProductCategory } from './ProductCategory'

/** What a club sells: goods, a service, the stringing of racquets, or a string for it. */
export class ShopProduct extends BaseModel {
  static resource = 'product'
  declare id: number
  declare club_id: number
  declare name: string
  /** Plain text. */
  declare description: string
  declare price: number | null
  declare tax_percent: number | '' | null
  /** Written only; it wins over `category_id`. */
  declare category?: Pick<ProductCategory, 'id'> | ''
  declare category_id: number | null
  declare type: 'simple' | 'variable' | 'bundle'
  /** null: goods; "": a string. */
  declare special: 'service' | 'stringing' | '' | null
  declare status: 'active' | 'draft'
  /** Written only: the id of a newly uploaded picture. */
  declare image?: number | null
  declare image_id: number | null
  declare main_image: { link: string } | null

  /** A club strings racquets when it sells that; the first such product is its service. */
  static async stringingService(clubId: number) {
    const [service] = await ShopProduct.where('club', clubId).where('special', 'stringing').all()
    return service
  }

  static strings(clubId: number) {
    return ShopProduct.where('special', '').where('club', clubId).where('category', settings.stringsCategoryId || 0)
  }
}
