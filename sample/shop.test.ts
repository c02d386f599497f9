// @vitest-environment node
import { beforeEach, expect, it } from 'vitest'
import { as } from './caller'
import { fillWorld } from './world'
import { account } from './world/accounts'

beforeEach(fillWorld)

it('shows members their own orders and jobs, staff those of the club', async () => {
  const total = async (userId: number, path: string) => (await as(userId)(`GET v2/${path}`)).data.meta.total
  expect(await total(account.member, 'order?filter[club]=1')).toBe(3)
  expect(await total(account.cashier, 'order?filter[club]=1')).toBe(4)
  expect(await total(account.member, 'work_order?filter[club]=1')).toBe(1)

  const pending = (await as(account.member)('GET v2/order?filter[club]=1&filter[buyer]=6&filter[work_order_status]=pending&include=items.product,work_orders.assignee&totals=1')).data
  expect(pending).toMatchObject({
    data: [{ total: 21, items: [{ product: { special: 'stringing' } }, { product: { special: '' } }], work_orders: [{ status: 'pending', assignee: { id: account.trainer } }] }],
    meta: { total: 1, order_totals: 21 },
  })
  const [job] = (await as(account.trainer)('GET v2/work_order?filter[status]=pending&include=order')).data.data
  expect(job).toMatchObject({ orderable_id: pending.data[0].id, orderable: { total: 21 } })
})
