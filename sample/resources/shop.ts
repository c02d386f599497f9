import { anyOf, resource, show, showAll, type Resource } from '../engine'
import { person } from '../people'
import { inCents } from '../wallets'
import { users } from '../world/accounts'
import { media } from '../world/clubs'
import { orders, products, workOrders, type OrderRow, type ProductRow, type WorkOrderRow } from '../world/shop'
import { walletsFor } from './users'

const between = (value: string) => {
  const [first = '', last = ''] = value.split(',')
  return ({ created_at }: { created_at: string }) => created_at >= first && (!last || created_at < last)
}

export const productResource = resource<ProductRow>({
  paths: ['product'],
  table: products,
  show: product => ({ ...product, main_image: media.get(product.image_id) ?? null }),
  rows(call) {
    const clubId = Number(call.filters.club) || call.clubId
    const goodsOnly = call.filters.special === ''
    return products.where(({ club_id, special, status }) =>
      club_id === clubId && (!goodsOnly || !special) && (status === 'active' || call.isAdministrator(clubId)))
  },
  filter: { special: anyOf(product => product.special), category: anyOf(product => product.category_id), status: anyOf(product => product.status) },
})

const totalOf = (order: OrderRow) => inCents(order.items.reduce((sum, { price, quantity }) => sum + price * quantity, 0))
const jobsOf = (order: OrderRow) => workOrders.where(job => job.order_id === order.id)

export const orderResource = resource<OrderRow>({
  paths: ['order'],
  table: orders,
  show: order => ({ id: order.id, total: totalOf(order), created_at: order.created_at, note: order.note, is_paid: order.is_paid }),
  include: {
    buyer: (order, call) => {
      const buyer = users.get(order.buyer_id)
      return buyer ? { ...person(buyer.id), wallets: walletsFor(call, buyer) } : null
    },
    creator: order => person(order.creator_id),
    items: (order, call) => order.items.map(({ product_id, ...item }) => {
      const product = products.get(product_id)
      return call.includes.has('product') ? { ...item, product: product ? show(productResource, product, call.within('product')) : null } : item
    }),
    work_orders: (order, call) => showAll(workOrderResource, jobsOf(order), call),
  },
  readers: (order, call) => call.isMe(order.buyer_id) || call.isStaff(order.club_id),
  filter: {
    buyer: anyOf(order => order.buyer_id),
    work_order_status: anyOf(order => jobsOf(order).map(job => job.status)),
    special: anyOf(order => order.items.map(item => products.get(item.product_id)?.special)),
    created_between: between,
  },
  meta: (rows, call) => (call.params.totals ? { order_totals: inCents(rows.reduce((sum, order) => sum + totalOf(order), 0)) } : {}),
})

const workOrderResource: Resource<WorkOrderRow> = resource<WorkOrderRow>({
  paths: ['work_order', 'order/:order_id/work_order'],
  table: workOrders,
  show(job, call) {
    const order = call.includes.has('order') ? orders.get(job.order_id) : undefined
    return {
      ...job,
      club_id: undefined,
      order_id: undefined,
      orderable_id: job.order_id ?? 0,
      ...(order && { orderable: { id: order.id, total: totalOf(order) } }),
    }
  },
  include: {
    assignee: job => person(job.assignee_id),
    assigner: job => person(job.assigner_id),
  },
  readers: (job, call) => call.isMe(job.assignee_id) || call.isMe(job.assigner_id) || call.isStaff(job.club_id),
  filter: { assignee: anyOf(job => job.assignee_id), status: anyOf(job => job.status), created_between: between },
})
