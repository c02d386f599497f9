/*
 * Defines the shop's products, orders and work orders as three tables, and fills them with sample
 * rows. The rows refer to each other by id, so fillShop works in a fixed order: products first,
 * then orders whose items name those products, then jobs that may belong to an order. Buyers and
 * staff come from the accounts file, and the dates are set relative to the current day.
 */
import { hoursFromNow, moment, onDay } from '../clock'
import { Table, type Row } from '../engine/table'
import { account, person } from './accounts'

export interface ProductRow extends Row {
  club_id: number
  name: string
  description: string
  price: number | null
  tax_percent: number
  category_id: number | null
  type: 'simple' | 'variable' | 'bundle'
  /** null for goods, "" for a string. */
  special: 'service' | 'stringing' | '' | null
  status: 'active' | 'draft'
  image_id: number | null
}

export interface OrderRow extends Row {
  club_id: number
  buyer_id: number
  creator_id: number
  note: string
  is_paid: boolean
  /**
   * `id` counts from 1 within one order, so two orders can both have an item 1. `price` is the
   * product's price at the time of ordering, and a later price change leaves it alone. No total is
   * stored: three tubes at 8.5, two grips at 4 and one string at 9 make 42.5.
   */
  items: { id: number; product_id: number; price: number; quantity: number }[]
  created_at: string
}

export interface WorkOrderRow extends Row {
  club_id: number
  /** null: a job of its own. */
  order_id: number | null
  status: 'pending' | 'completed' | 'cancelled'
  note: string
  data: { clients_string: 0 | 1; racquet: object | null } | null
  assignee_id: number | null
  assigner_id: number | null
  created_at: string
  completed_at: string | null
}

export const products = new Table<ProductRow>()
export const orders = new Table<OrderRow>()
export const workOrders = new Table<WorkOrderRow>()

export function fillShop() {
  // The given fields are spread last and so replace the defaults. Name and price have no default,
  // which is why the type demands them.
  const offer = (fields: Pick<ProductRow, 'name' | 'price'> & Partial<ProductRow>) =>
    products.add({ club_id: 1, description: '', tax_percent: 25, category_id: null, type: 'simple', special: null, status: 'active', image_id: null, ...fields })
  const stringing = offer({ name: 'Žičanje reketa', price: 12, special: 'stringing' })
  const polyester = offer({ name: 'Poliester 1.25', price: 9, special: '', category_id: 3 })
  const balls = offer({ name: 'Loptice, tuba od 4', price: 8.5, description: 'Za zemlju i tvrdu podlogu.' })
  const grip = offer({ name: 'Omot za dršku', price: 4 })

  // Takes any number of product and quantity pairs. The products must have a price, since an
  // item's price can't be null.
  const order = (buyer_id: number, daysAgo: number, is_paid: boolean, ...goods: [ProductRow, number][]) =>
    orders.add({
      club_id: 1,
      buyer_id,
      creator_id: account.cashier,
      note: '',
      is_paid,
      items: goods.map(([product, quantity], i) => ({ id: i + 1, product_id: product.id, price: product.price!, quantity })),
      created_at: moment(onDay(-daysAgo, 16)),
    })
  // Without other fields, a job is pending, assigned by the admin, 30 hours old and tied to no
  // order.
  const job = (fields: Partial<WorkOrderRow>) =>
    workOrders.add({
      club_id: 1, order_id: null, status: 'pending', note: '', data: null, assignee_id: null, assigner_id: account.admin,
      created_at: moment(hoursFromNow(-30)), completed_at: null, ...fields,
    })

  // These two orders are kept in variables because the jobs below need their ids.
  const open = order(account.member, 1, false, [stringing, 1], [polyester, 1])
  const done = order(account.member, 35, true, [stringing, 1])
  order(account.member, 90, true, [balls, 3], [grip, 2], [polyester, 1])
  order(person.parent, 3, false, [balls, 1])
  job({ order_id: open.id, assignee_id: account.trainer, note: 'Do petka, molim', data: { clients_string: 0, racquet: null } })
  // Sets its own dates: created with its order 35 days ago and completed two days later. The
  // default creation time would be later than the completion.
  job({ order_id: done.id, assignee_id: account.trainer, status: 'completed', data: { clients_string: 1, racquet: null }, created_at: moment(onDay(-35, 16)), completed_at: moment(onDay(-33, 12)) })
  job({ assignee_id: account.member, note: 'Pomoći oko postavljanja mreža u subotu' })
  job({ assignee_id: account.cashier, note: 'Naručiti loptice' })
}
