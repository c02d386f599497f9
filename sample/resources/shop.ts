/*
 * Runs a club's shop: products and categories, orders and their payment, work orders, players'
 * equipment and figures about stringing. An order copies the product prices when it is taken, and
 * its total is computed from these copies. It stores no status: its first work order tells whether
 * it is cancelled. `is_paid` and `wallet_id` link payment and refund, so cancelling a work order
 * can return the money to the wallet it came from.
 */
import { moment } from '../clock'
import {
  administrators, anyOf, createdBetween, fail, failOnErrors, idOf, numberOrNull, oneOf, picture, recordId,
  resource, routes, show, showAll, staff, text,
  type Body, type Call, type Field, type Resource,
} from '../engine'
import { notify } from '../notify'
import { isTrainer, person } from '../people'
import { changeBalance, roundToCents, walletOf } from '../wallets'
import { users, wallets } from '../tables/accounts'
import { clubs, media } from '../tables/clubs'
import { categories, category, equipment, orders, products, workOrders, type CategoryRow, type EquipmentRow, type OrderRow, type ProductRow, type WorkOrderRow } from '../tables/shop'
import { walletsFor } from './users'

/**
 * The null check is needed because `typeof null` is "object". Arrays pass too.
 */
const isRecord = (value: unknown): value is Body => typeof value === 'object' && value !== null

/** Exact match only: null means goods, "" means a racquet string. */
const special: Field<ProductRow['special']> = (body, key) => ([null, '', 'service', 'stringing'] as const).find(known => known === body[key])

/** A new picture is sent as `image`. Without it, the stored picture stays if the request still has it as `main_image`. */
const pictureId: Field<number | null> = ({ image, main_image }, _key, stored) => {
  // A new picture wins over whatever the request says about the old one.
  if (idOf(image)) return idOf(image)
  // Undefined leaves the field as it is, so a request that mentions no picture doesn't remove it.
  if (image === undefined && main_image === undefined) return
  // Only the presence of a link matters, and the stored id is kept whatever the link says. With
  // `main_image: null` the picture is removed.
  return isRecord(main_image) && main_image.link ? stored : null
}

const productResource = resource<ProductRow>({
  paths: ['product'],
  table: products,
  show: product => ({ ...product, main_image: media.get(product.image_id) ?? null }),
  // The `club` filter takes precedence over the club of the call. An empty `special` filter is
  // handled here and keeps the products that have no `special` value.
  rows(call) {
    const clubId = Number(call.filters.club) || call.clubId
    const goodsOnly = call.filters.special === ''
    return products.where(({ club_id, special }) => club_id === clubId && (!goodsOnly || !special))
  },
  // Drafts are visible only to administrators of the product's own club.
  readers: ({ status, club_id }, call) => status === 'active' || call.isAdministrator(club_id),
  filter: {
    special: anyOf(product => product.special),
    category: anyOf(product => product.category_id),
    status: anyOf(product => product.status),
  },

  may: { create: administrators, update: administrators, delete: administrators },
  fields: {
    name: text,
    description: text,
    price: numberOrNull,
    tax_percent: numberOrNull as Field<number>,
    category_id: recordId('category'),
    type: oneOf('simple', 'variable', 'bundle'),
    special: special,
    status: oneOf('active', 'draft'),
    image_id: pictureId,
  },
  required: ['name', 'price'],
  defaults: call => ({
    club_id: idOf(call.body.club_id) ?? call.clubId, name: '', description: '', price: null, tax_percent: 25, category_id: null,
    type: 'simple', special: null, status: 'active', image_id: null,
  }),
  // A price of 0 or null is accepted; `itemsOf` counts null as 0.
  check: ({ price }) => (price !== null && price < 0 ? { price: [{ hr: 'Cijena ne može biti manja od nule.', en: 'A price is 0 or more.' }] } : {}),
})

resource<CategoryRow>({
  paths: ['product_category'],
  table: categories,
  show: row => ({ ...row, image: row.image ?? '' }),
  everyClub: true,
  plainArray: true,
  order: 'id',
  may: { create: administrators, delete: administrators },
  fields: { name: text, description: text, image: picture() },
  required: ['name'],
  defaults: () => ({ name: '', description: '', image: null }),
  // Both refusals come before `remove`. Afterwards the products stay in the shop and only lose
  // their category, so none points to a missing one.
  delete({ id }, remove, { clubId }) {
    if (id === category.strings) fail(409, { hr: 'Ova kategorija treba usluzi špananja.', en: 'The stringing service needs this category.' })
    const uses = products.where(product => product.category_id === id)
    // Categories are shared by all clubs, so one can be deleted only if no other club has products
    // in it.
    if (uses.some(({ club_id }) => club_id !== clubId)) fail(409, { hr: 'Ovu kategoriju koriste i drugi klubovi.', en: 'Other clubs use this category, too.' })
    remove()
    for (const product of uses) product.category_id = null
  },
})

/**
 * Rounding removes floating-point noise: three items at 0.10 add up to 0.30000000000000004 before
 * it.
 */
const totalOf = (order: OrderRow) => roundToCents(order.items.reduce((sum, { price, quantity }) => sum + price * quantity, 0))
/**
 * The list may be empty, and then `isCancelled` is false.
 */
const jobsOf = (order: OrderRow) => workOrders.where(job => job.order_id === order.id)
/** An order has the status of its first work order. */
const isCancelled = (order: OrderRow) => jobsOf(order)[0]?.status === 'cancelled'
/** Only paid orders count as income. In clubs without prepaid accounts, orders can't be marked as paid, so all count. */
const isIncome = (order: OrderRow) => !isCancelled(order) && (order.is_paid || !clubs.need(order.club_id).payment_accontation)
/**
 * Looks at the product as it is now, not as it was when ordered. An item whose product was deleted
 * doesn't count as stringing.
 */
const isStringing = (order: OrderRow) => order.items.some(item => products.get(item.product_id)?.special === 'stringing')

/** The ordered items, with the prices of the stored products. */
const itemsOf = ({ body, clubId }: Call) => (Array.isArray(body.items) ? body.items : []).map((item, i) => {
  const product = products.get(idOf(item))
  // An unknown product and one of another club are refused alike, since neither has the `club_id`
  // of the call.
  if (product?.club_id !== clubId) return fail(422, { hr: 'Ovaj se proizvod više ne prodaje.', en: 'This product is no longer sold.' })
  // The price is copied, so later changes of the product don't alter this order. The quantity is
  // rounded and at least 1: 2.6 becomes 3, and 0 becomes 1.
  return { id: i + 1, product_id: product.id, price: product.price ?? 0, quantity: Math.max(1, Math.round(numberOrNull(item as Body, 'quantity', 1) ?? 1)) }
})

const orderResource: Resource<OrderRow> = resource<OrderRow>({
  paths: ['order'],
  table: orders,
  show: order => ({
    id: order.id,
    club_id: order.club_id,
    total: totalOf(order),
    created_at: order.created_at,
    note: order.note,
    is_paid: order.is_paid,
  }),
  include: {
    buyer: (order, call) => {
      const buyer = users.get(order.buyer_id)
      return buyer ? { ...person(buyer.id), wallets: walletsFor(call, buyer) } : null
    },
    creator: order => person(order.creator_id),
    // `product_id` is taken out of the answer. With the `product` include the product itself is
    // added, or null if it was deleted.
    items: (order, call) => order.items.map(({ product_id, ...item }) => {
      if (!call.includes.has('product')) return item
      const product = products.get(product_id)
      return { ...item, product: product ? show(productResource, product, call.forInclude('product')) : null }
    }),
    work_orders: (order, call) => showAll(workOrderResource, jobsOf(order), call),
  },
  // Stringers can read the order too: they need to know the owner and the items.
  readers: (order, call) =>
    call.isMe(order.buyer_id) || call.isStaff(order.club_id) || jobsOf(order).some(job => call.isMe(job.assignee_id)),
  filter: {
    buyer: anyOf(order => order.buyer_id),
    work_order_status: anyOf(order => jobsOf(order).map(job => job.status)),
    // "stringing" is the only value that finds anything; with another value, no order matches.
    special: value => order => value === 'stringing' && isStringing(order),
    created_between: createdBetween,
  },
  // The total is worked out only on request, because `isIncome` looks up the work orders, and
  // sometimes the club, of each order.
  meta: (rows, call) => (call.params.totals
    ? { order_totals: roundToCents(rows.filter(isIncome).reduce((sum, order) => sum + totalOf(order), 0)) }
    : {}),

  may: { create: staff },
  fields: { note: text },
  // The request can set only `note` through `fields`. An order starts unpaid, and the payment
  // route and `refundOrder` change that later.
  defaults: call => ({
    club_id: call.clubId, buyer_id: idOf(call.body.client) ?? 0, creator_id: call.me.id, note: '', is_paid: false, wallet_id: null, items: [], created_at: moment(),
  }),
  create(save, call) {
    // The items are built before anything is saved, so one product that is no longer sold refuses
    // the whole order.
    const items = itemsOf(call)
    if (!users.get(idOf(call.body.client))) failOnErrors({ client: [{ hr: 'Odaberite kupca.', en: 'Choose who buys.' }] })
    if (!items.length) failOnErrors({ items: [{ hr: 'Narudžba je prazna.', en: 'Nothing is ordered.' }] })
    // The items are passed to `save` because they come from `itemsOf` and not from a field of the
    // resource.
    const order = save({ items })
    notify('Shop\\NewOrderCreated', [order.buyer_id], {
      message: { hr: 'Vaša je narudžba zaprimljena', en: 'Your order was taken' }, link: `/player/${order.buyer_id}/orders/${order.id}`, from: call.me.id, club: order.club_id,
    })
    return order
  },
})

const refusals = {
  paid: { hr: 'Narudžba je već plaćena', en: 'This order is paid already' },
  cancelled: { hr: 'Narudžba je otkazana', en: 'This order is cancelled' },
  noWallet: { hr: 'Kupac nema akontacijski račun u klubu', en: 'The buyer has no advance payment account in the club' },
  tooLittle: { hr: 'Na akontacijskom računu nema dovoljno novca', en: 'There is not enough money on the account' },
  method: { hr: 'Nepoznat način plaćanja', en: 'Unknown method of payment' },
}

routes({
  'POST v2/order/:id/payment': call => {
    const order = orders.need(call.id())
    if (!call.isStaff(order.club_id)) fail(403, 'nematePravoNaOvuRadnju')
    // Without this check, a repeated request would take the money from the wallet twice.
    if (order.is_paid) fail(409, refusals.paid)
    if (isCancelled(order)) fail(409, refusals.cancelled)
    const { method } = call.body
    if (method !== 'akontacija' && method !== 'gotovina') fail(422, refusals.method)
    if (method === 'akontacija') {
      // `fail` throws, so `wallet` is certain to exist on the next line.
      const wallet = walletOf(order.buyer_id, order.club_id) ?? fail(422, refusals.noWallet)
      // The balance may equal the total: 30 in the wallet pays for an order of 30 and leaves 0.
      // This must be checked before `changeBalance`, since nothing here undoes a booking.
      if (wallet.amount < totalOf(order)) fail(422, refusals.tooLittle)
      changeBalance(wallet, -totalOf(order), `Narudžba ${order.id}`, call.me.id)
      // `refundOrder` finds the wallet by this id. A cash payment leaves it null.
      order.wallet_id = wallet.id
    }
    order.is_paid = true
    return show(orderResource, order, call)
  },
})

/** An empty `assignee` removes the current one. */
const assigneeId: Field<number | null> = (body, key) => {
  // The key's presence decides, not its value, so an empty `assignee` still takes effect. Only
  // without it is `assignee_id` read, and if both are missing, undefined means no change.
  if ('assignee' in body) return idOf(body.assignee)
  return key in body ? idOf(body[key]) : undefined
}

const stringingData: Field<WorkOrderRow['data']> = (body, key) => {
  const data = body[key]
  // A value that is sent but isn't an object clears the data; a missing key leaves it alone.
  if (!isRecord(data)) return key in body ? null : undefined
  // 1 and "1" give 1, anything else gives 0. Properties other than these two are dropped.
  return { clients_string: Number(data.clients_string) === 1 ? 1 : 0, racquet: isRecord(data.racquet) ? data.racquet : null }
}

/**
 * Whoever assigned the job manages it even without being staff, as a trainer can be.
 */
const managesJob = (job: WorkOrderRow, call: Call) => call.isStaff(job.club_id) || call.isMe(job.assigner_id)

function notifyCompleted(job: WorkOrderRow, call: Call) {
  notify('Shop\\NewWorkOrderCompleted', [job.assigner_id], { message: { hr: 'Radni nalog je završen', en: 'A work order is done' }, link: `/admin/workorders/${job.id}`, from: call.me.id, club: job.club_id })
  const order = orders.get(job.order_id)
  // A job without an order has no buyer to tell, so only the assigner is notified.
  if (!order) return
  notify('Shop\\NewOrderCompleted', [order.buyer_id], {
    message: { hr: 'Vaša je narudžba gotova', en: 'Your order is ready' }, link: `/player/${order.buyer_id}/orders/${order.id}`, from: call.me.id, club: order.club_id,
  })
}

/** Marks an order as unpaid and refunds a payment from a wallet. Staff refund cash themselves. */
function refundOrder(order: OrderRow | undefined, call: Call) {
  // Also prevents a second refund: the first one sets `is_paid` to false, so another cancelled job
  // of the same order stops here.
  if (!order?.is_paid) return
  const wallet = wallets.get(order.wallet_id)
  // The total comes from the prices stored in the order, so the refund matches the payment even if
  // the products now cost more.
  if (wallet) changeBalance(wallet, totalOf(order), `Povrat: narudžba ${order.id}`, call.me.id)
  Object.assign(order, { is_paid: false, wallet_id: null })
}

const workOrderResource: Resource<WorkOrderRow> = resource<WorkOrderRow>({
  paths: ['work_order', 'order/:order_id/work_order'],
  table: workOrders,
  // Undefined overrides the spread values, and JSON leaves such keys out. The order's id goes out
  // as `orderable_id` instead, with 0 for a job without an order.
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
  readers: (job, call) => call.isMe(job.assignee_id) || managesJob(job, call),
  filter: { assignee: anyOf(job => job.assignee_id), status: anyOf(job => job.status), created_between: createdBetween },

  may: {
    // Trainers can create only jobs that belong to no order; jobs for an order are left to staff.
    create: (job, call) => call.isStaff(job.club_id) || (job.order_id === null && isTrainer(call, job.club_id)),
    update: (job, call) => call.isMe(job.assignee_id) || managesJob(job, call),
  },
  fields: { status: oneOf('pending', 'completed', 'cancelled'), note: text, data: stringingData, assignee_id: assigneeId },
  // A job created under an order belongs to the order's club, and other jobs to the club of the
  // call.
  defaults: call => ({
    club_id: orders.get(call.id('order_id'))?.club_id ?? call.clubId, order_id: null, status: 'pending', note: '', data: null,
    assignee_id: null, assigner_id: call.me.id, created_at: moment(), completed_at: null,
  }),
  create(save, call) {
    // A job under an order may wait for its assignee, but a job on its own must name an existing
    // user from the start.
    if (!call.path.order_id && !users.get(idOf(call.body.assignee))) failOnErrors({ assignee: [{ hr: 'Odaberite tko će to napraviti.', en: 'Choose who does it.' }] })
    const job = save()
    // A job can be entered as done already, and then it gets its time of completion at once.
    if (job.status === 'completed') job.completed_at = moment()
    notify('Shop\\NewWorkOrderCreated', [job.assignee_id], {
      message: job.note || { hr: 'Novi radni nalog', en: 'New work order' }, link: `/admin/workorders/${job.id}`, from: call.me.id, club: job.club_id,
    })
    return job
  },
  update(job, save, call) {
    // These are the values before `save`, which changes `job` in place. They serve to undo changes
    // that the caller may not make and to notice a new status.
    const { status, assignee_id, note, data } = job
    // Assignees can change only the status.
    save(managesJob(job, call) ? {} : { assignee_id, note, data })
    // Saving a note or a new assignee ends here, so notices and refunds follow only a real change
    // of status.
    if (job.status === status) return
    // Reopening or cancelling a completed job clears the time again.
    job.completed_at = job.status === 'completed' ? moment() : null
    if (job.status === 'completed') notifyCompleted(job, call)
    if (job.status === 'cancelled') refundOrder(orders.get(job.order_id), call)
  },
})

/**
 * Players manage their own equipment. Staff can do it for players who have a status in the club of
 * the call, but not for players of other clubs.
 */
const managesEquipment = ({ player_id }: EquipmentRow, call: Call) =>
  call.isMe(player_id) || (call.isStaff() && users.get(player_id)?.club_status[call.clubId] !== undefined)

resource<EquipmentRow>({
  paths: ['equipment'],
  table: equipment,
  show: ({ id, name, description, image, data }) => ({ id, name, description, image: image ?? '', data }),
  everyClub: true,
  unpaged: true,
  order: 'id',
  readers: managesEquipment,
  filter: { player: anyOf(racquet => racquet.player_id) },
  may: { create: managesEquipment, delete: managesEquipment },
  fields: {
    name: text,
    description: text,
    image: picture(),
    // Keeps just two properties. A numeric tension such as 23.5 stays a number, other values
    // become text, and null becomes empty text. Without an object, the data is empty.
    data: (body, key) => {
      const data = body[key]
      if (!isRecord(data)) return {}
      const { string, tension } = data
      return { string: String(string ?? ''), tension: typeof tension === 'number' ? tension : String(tension ?? '') }
    },
  },
  required: ['name'],
  // The equipment goes to the caller unless the request names another player, whom
  // `managesEquipment` then has to allow.
  defaults: call => ({ player_id: idOf(call.body.player) ?? call.me.id, name: '', description: '', image: null, data: {} }),
})

/** The buyers or stringers with the most stringing orders in a period. */
function mostActive(call: Call, peopleOf: (order: OrderRow) => (number | null)[], figures: (count: number, total: number) => object) {
  if (!call.isStaff()) fail(403, 'nematePravoNaOvuRadnju')
  // Uses the current state of the orders, so one that is cancelled later drops out of the figures.
  const chosen = orders.where(order => order.club_id === call.clubId && isStringing(order) && !isCancelled(order)).filter(createdBetween(call.filters.created_between ?? ''))
  const counted = new Map<number, { count: number; total: number }>()
  for (const order of chosen) {
    for (const id of peopleOf(order)) {
      // A completed job may have no assignee, and then there is nobody to credit.
      if (id === null) continue
      const { count, total } = counted.get(id) ?? { count: 0, total: 0 }
      // Adds once for each time `peopleOf` names the person. A stringer with two completed jobs in
      // one order gets a count of 2, which is right for a count of work orders.
      counted.set(id, { count: count + 1, total: roundToCents(total + totalOf(order)) })
    }
  }
  const start = ((call.page ?? 1) - 1) * 20
  // Sorted by count, then by total: 6 orders come before 5, and of two buyers with 5 orders the
  // one with 80 comes before the one with 60. Pages have 20 people, so page 3 starts at index 40.
  return [...counted].sort(([, a], [, b]) => b.count - a.count || b.total - a.total).slice(start, start + 20)
    .map(([id, { count, total }]) => ({ ...person(id), ...figures(count, total) }))
}

// Both routes share `mostActive` and differ in whom an order counts for: its buyer once, or the
// assignee of each completed job. For stringers the total isn't shown, but it still decides
// between equal counts.
routes({
  'GET v2/stringing_buyer_stats': call => mostActive(call, order => [order.buyer_id], (orders_count, orders_total) => ({ orders_count, orders_total })),
  'GET v2/stringing_stringer_stats': call =>
    mostActive(call, order => jobsOf(order).filter(({ status }) => status === 'completed').map(job => job.assignee_id), work_orders_count => ({ work_orders_count })),
})
