import { http } from '@/app/http'
import { BaseModel } from './BaseModel'
import type { ShopProduct } from './ShopProduct'
import type { Person, WalletBalance } from './User'
import { WorkOrder } from './WorkOrder'

export interface OrderItem {
  id: number
  /** Of one. */
  price: number
  quantity: number
  /** None once it was deleted. */
  product: ShopProduct | null
}

/** "akontacija": from the buyer's wallet; "gotovina": in cash. */
export type PaymentMethod = 'akontacija' | 'gotovina'

/** What one buyer ordered in a club's shop. */
export class ShopOrder extends BaseModel {
  static resource = 'order'
  declare id: number
  declare club_id: number
  declare total: number
  declare created_at: string
  declare note: string
  declare is_paid: boolean
  declare buyer?: Person & { wallets?: WalletBalance[] }
  declare creator?: Person
  declare items: OrderItem[]
  /** Oldest first; the first one tells how the order stands. */
  declare work_orders?: WorkOrder[]

  /** With everything that pages about orders show. */
  static whole() {
    return ShopOrder.include('creator', 'items', 'buyer', 'items.product', 'work_orders', 'work_orders.assignee', 'work_orders.assigner')
  }

  async pay(method: PaymentMethod) {
    await http.post(`${this.endpoint()}/payment`, { method })
  }
}
