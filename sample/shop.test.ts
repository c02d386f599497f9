// @vitest-environment node
import { beforeEach, expect, it } from 'vitest'
import { as } from './caller'
import { seedAll } from './seed'
import { account, wallets } from './tables/accounts'
import { personId } from './seed/accounts'
import { clubs } from './tables/clubs'
import { walletOf } from './wallets'

// The tests delete products and change rows in place, so the exact counts and sums below depend on
// seeding again before each one.
beforeEach(seedAll)

const desk = as(account.cashier)
const admin = as(account.admin)

/**
 * Takes the first match of each query. Ordered together, one of each costs 21, the total that the
 * tests below expect.
 */
async function serviceAndString() {
  const [service] = (await desk('GET v2/product?filter[special]=stringing')).data.data
  const [string] = (await desk('GET v2/product?filter[special]=&filter[category]=3')).data.data
  return { service, string }
}

it('members see their own orders and jobs, staff those of the club, and stringers the orders assigned to them', async () => {
  const total = async (userId: number, path: string) => (await as(userId)(`GET v2/${path}`)).data.meta.total
  expect(await total(account.member, 'order?filter[club]=1')).toBe(3)
  expect(await total(account.cashier, 'order?filter[club]=1')).toBe(50)
  expect(await total(account.cashier, 'order?filter[special]=stringing')).toBe(28)
  expect(await total(account.member, 'work_order?filter[club]=1')).toBe(1)
  expect(await total(account.cashier, 'work_order?filter[club]=1')).toBe(50)

  // The order is unpaid and the club has prepaid accounts, so one order matches but `order_totals`
  // stays 0.
  const pending = (await as(account.member)('GET v2/order?filter[club]=1&filter[buyer]=6&filter[work_order_status]=pending&include=items.product,work_orders.assignee&totals=1')).data
  expect(pending).toMatchObject({
    data: [{ total: 21, items: [{ product: { special: 'stringing' } }, { product: { special: '' } }], work_orders: [{ status: 'pending', assignee: { id: account.trainer } }] }],
    meta: { total: 1, order_totals: 0 },
  })
  const { id } = pending.data[0]
  // The trainer may open the order as the assignee of its job; the organiser has no part in it and
  // gets 403.
  expect((await as(account.trainer)(`GET v2/order/${id}`)).status).toBe(200)
  expect((await as(account.organiser)(`GET v2/order/${id}`)).status).toBe(403)
})

it('a cashier creates an order at the stored prices, but not without a buyer or with deleted products', async () => {
  const { service, string } = await serviceAndString()
  const order = (json: object) => desk('POST v2/order', { json })
  // The price of 0 sent for the service must be ignored: the total of 21 below comes from the
  // stored prices.
  const items = [{ ...service, price: 0, quantity: 1 }, { ...string, quantity: 1 }]
  expect((await order({ client: { id: account.member }, items, note: 'Do petka' })).data).toMatchObject({ total: 21, note: 'Do petka', is_paid: false })
  expect((await order({ client: {}, items })).status).toBe(422)
  expect((await order({ client: { id: account.member }, items: [] })).status).toBe(422)

  await admin(`DELETE v2/product/${string.id}`)
  expect((await order({ client: { id: account.member }, items })).status).toBe(422)
  // Only the service is left in the items, and it still exists, so the 403 is due to the caller
  // being a member and not to the deleted string.
  expect((await as(account.member)('POST v2/order', { json: { client: { id: account.member }, items: items.slice(0, 1) } })).status).toBe(403)
})

it('a buyer pays an order once from their wallet, and gets the money back when the job is cancelled', async () => {
  const [order] = (await desk(`GET v2/order?filter[buyer]=${account.member}`)).data.data
  // The cashier is the default caller. The buyer's own attempt below gets 403, although the money
  // comes from the buyer's wallet.
  const pay = (method: string, caller = desk) => caller(`POST v2/order/${order.id}/payment`, { json: { method } })
  // This is the row in the table itself, not a copy: setting its amount changes what the back end
  // sees, and later reads show what the back end did.
  const wallet = walletOf(account.member, 1)!
  expect((await pay('akontacija', as(account.member))).status).toBe(403)

  // One less than the order's total of 21, so the payment is refused. With 45 it succeeds and
  // leaves 45 - 21 = 24.
  wallet.amount = 20
  expect((await pay('akontacija')).status).toBe(422)
  wallet.amount = 45
  // The sum over all wallets shows that the 21 leaves the wallets altogether and isn't moved to
  // another one.
  const before = wallets.rows.reduce((sum, { amount }) => sum + amount, 0)
  expect((await pay('akontacija')).data).toMatchObject({ is_paid: true })
  expect((await pay('akontacija')).status).toBe(409)
  expect((await pay('gotovina')).status).toBe(409)
  expect(wallet.amount).toBe(24)
  expect(wallets.rows.reduce((sum, { amount }) => sum + amount, 0)).toBe(before - 21)

  const income = async () => (await desk('GET v2/order?totals=1')).data.meta.order_totals
  const earned = await income()
  const [job] = (await desk(`GET v2/order/${order.id}?include=work_orders`)).data.work_orders
  // Cancelling the job undoes the payment: the wallet goes from 24 back to 45, the order is unpaid
  // again and the income falls by 21.
  await desk(`PUT v2/order/${order.id}/work_order/${job.id}`, { json: { ...job, status: 'cancelled' } })
  expect(wallet.amount).toBe(45)
  expect((await desk(`GET v2/order/${order.id}`)).data.is_paid).toBe(false)
  expect(await income()).toBe(earned - 21)
  // The array is filled from left to right, so the amount is read after the attempt to pay. An
  // order with a cancelled job can't be paid again, and the wallet keeps its 45.
  expect([(await pay('akontacija')).status, wallet.amount]).toEqual([409, 45])
})

it('unpaid orders count as income only in clubs without prepaid accounts', async () => {
  const income = async () => (await desk('GET v2/order?filter[special]=stringing&totals=1')).data.meta.order_totals
  const paid = await income()
  // Turns off prepaid accounts for club 1 directly in its row. From here on, the same query counts
  // unpaid orders too.
  clubs.need(1).payment_accontation = 0
  const all = await income()
  expect(all).toBeGreaterThan(paid)
  const [job] = (await desk(`GET v2/order?filter[buyer]=${account.member}&include=work_orders`)).data.data[0].work_orders
  // The member's order is unpaid, so its 21 is part of `all` but not of `paid`. Cancelling its job
  // takes it out again.
  await desk(`PUT v2/work_order/${job.id}`, { json: { ...job, status: 'cancelled' } })
  expect(await income()).toBe(all - 21)
})

it('a stringer completes a job, which notifies the buyer, but can’t assign it to another user', async () => {
  const stringer = as(account.trainer)
  // Finds the job of the member's order by its total of 21, since the stringer can have other
  // pending jobs.
  const job = (await stringer('GET v2/work_order?filter[status]=pending&include=order,assignee')).data.data.find((row: { orderable?: { total: number } }) => row.orderable?.total === 21)
  const path = `order/${job.orderable_id}/work_order/${job.id}`
  expect((await as(account.organiser)(`PUT v2/${path}`, { json: { ...job, status: 'completed' } })).status).toBe(403)

  // The other assignee is ignored, not refused: the job is completed and stays with the trainer.
  const { data } = await stringer(`PUT v2/${path}`, { json: { ...job, status: 'completed', assignee: { id: account.organiser } } })
  expect(data).toMatchObject({ status: 'completed', assignee_id: account.trainer, data: job.data })
  expect(data.completed_at).not.toBeNull()
  const [notification] = (await as(account.member)('GET v2/notification')).data.data
  expect(notification.data.link).toBe(`/player/${account.member}/orders/${job.orderable_id}`)

  // Staff can do what the stringer couldn't: an empty assignee clears the assignment. Going back
  // to pending also clears the completion time.
  expect((await desk(`PUT v2/work_order/${job.id}`, { json: { ...data, status: 'pending', assignee: {} } })).data).toMatchObject({ assignee_id: null, completed_at: null })
})

it('a product keeps its picture until it is removed, and the category of strings can’t be deleted', async () => {
  const { string } = await serviceAndString()
  const save = async (changes: object) => (await admin(`PUT v2/product/${string.id}`, { json: { ...string, ...changes } })).data
  // A null `image` on its own means no new picture, so the old one stays. It is removed only when
  // `main_image` is null as well.
  expect(await save({ name: 'Poliester 1.30', image: null })).toMatchObject({ name: 'Poliester 1.30', special: '', main_image: string.main_image })
  expect(await save({ image: null, main_image: null })).toMatchObject({ main_image: null, image_id: null })

  // Category 3 is the one that `serviceAndString` reads strings from. Category 1 has no such role
  // and can go, after which the filter finds no products in it.
  expect((await admin('DELETE v2/product_category/3')).status).toBe(409)
  expect((await admin('DELETE v2/product_category/1')).status).toBe(204)
  const { data } = (await admin('GET v2/product?filter[category]=1')).data
  expect(data).toEqual([])
})

it('only the owner and staff of their club see racquets, and only staff see the stringing statistics', async () => {
  // Racquets that the caller may not see are left out of the list, so the parent gets an empty
  // list and not a 403.
  const racquets = async (userId: number) => (await as(userId)(`GET v2/equipment?filter[player]=${account.member}`)).data.data.length
  expect(await racquets(account.member)).toBe(2)
  expect(await racquets(account.cashier)).toBe(2)
  expect(await racquets(personId.parent)).toBe(0)

  const { data } = await desk('GET v2/stringing_stringer_stats?filter[special]=stringing')
  // The order matters here: the trainer comes before the admin, although the admin has the lower
  // id.
  expect(data.map(({ id }: { id: number }) => id)).toEqual([account.trainer, account.admin])
  expect((await as(account.member)('GET v2/stringing_buyer_stats')).status).toBe(403)
})
