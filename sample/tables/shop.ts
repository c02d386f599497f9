/*
 * Declares the rows of the shop (products, categories, orders, work orders and players' equipment)
 * and creates a Table for each. An order contains its items, while a work order is a row of its
 * own that may point to an order.
 */
import { Table, type Row } from '../engine/table'

export interface ProductRow extends Row {
  club_id: number
  name: string
  description: string
  price: number | null
  tax_percent: number
  category_id: number | null
  type: 'simple' | 'variable' | 'bundle'
  /** null: goods; "": a racquet string. */
  special: 'service' | 'stringing' | '' | null
  status: 'active' | 'draft'
  image_id: number | null
}

/**
 * The bookings tables export a `CategoryRow` and `categories` too, with other fields. Code that
 * needs both has to rename one on import.
 */
export interface CategoryRow extends Row {
  name: string
  description: string
  image: string | null
}

export interface OrderRow extends Row {
  club_id: number
  buyer_id: number
  creator_id: number
  note: string
  is_paid: boolean
  /** The wallet that paid; null: cash, or not paid. */
  wallet_id: number | null
  /**
   * Each item has its own price, so it can differ from the product's current one.
   */
  items: { id: number; product_id: number; price: number; quantity: number }[]
  created_at: string
}

export interface WorkOrderRow extends Row {
  club_id: number
  /** null: not part of an order. */
  order_id: number | null
  status: 'pending' | 'completed' | 'cancelled'
  note: string
  data: { clients_string: 0 | 1; racquet: object | null } | null
  assignee_id: number | null
  assigner_id: number | null
  created_at: string
  completed_at: string | null
}

export interface EquipmentRow extends Row {
  player_id: number
  name: string
  description: string
  image: string | null
  data: { string?: string; tension?: string | number }
}

export const products = new Table<ProductRow>()
export const categories = new Table<CategoryRow>()
export const orders = new Table<OrderRow>()
export const workOrders = new Table<WorkOrderRow>()
export const equipment = new Table<EquipmentRow>()

/**
 * Because of `as const` the values are read-only and a mistyped name doesn't compile.
 */
export const category = { balls: 1, clothing: 2, strings: 3 } as const
