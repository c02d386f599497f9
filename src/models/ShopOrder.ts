import { http } from '@/app/http'
import { BaseModel } from './BaseModel'
import type { ShopProduct } from './ShopProduct'
import type { Person, WalletBalance } from './User'
import { WorkOrder } from './WorkOrder'

export interface OrderItem {
  id: number
  /** Price of one item. */
  price: number
  quantity: number
  /** null: the product was deleted later. */
  product: ShopProduct | null
}

/** "akontacija": from the buyer's wallet; "gotovina": cash. */
export type PaymentMethod = 'akontacija' | 'gotovina'

/** An order in a club's shop. */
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
  /** Oldest first. The status of the first one is the status of the order. */
  declare work_orders?: WorkOrder[]

  /** A query that includes all the data that order pages show. */
  static whole() {
    return ShopOrder.include('creator', 'items', 'buyer', 'items.product', 'work_orders', 'work_orders.assignee', 'work_orders.assigner')
  }

  async pay(method: PaymentMethod) {
    await http.post(`${this.endpoint()}/payment`, { method })
  }
}
