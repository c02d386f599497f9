// @vitest-environment node
import { beforeEach, expect, it } from 'vitest'
import { as } from './caller'
import { seedAll } from './seed'
import { account } from './tables/accounts'
import { court } from './seed/courts'

beforeEach(seedAll)

const member = as(account.member)
const admin = as(account.admin)

it('an administrator replaces the prices of a court, and hours with a category stay', async () => {
  const path = `v2/court/${court.clay}/working_hours`
  await admin(`POST ${path}`, { json: { days: ['1'], hours: [18], category: { id: 1 } } })
  // Only the first rule is expected back. The second carries a category, and a replacement neither
  // adds such a rule nor touches the one stored above, so the 9-12 range must not appear in the
  // result.
  const rules = [{ cron: '0 9-21 * * *', price: 11, membership_id: null }, { cron: '0 9-12 * * *', price: 0, membership_id: null, category_id: 1 }]
  expect((await member(`POST ${path}`, { json: { working_hours: rules } })).status).toBe(403)
  await admin(`POST ${path}`, { json: { working_hours: rules } })
  const { working_hours } = (await admin(`GET v2/court/${court.clay}`)).data
  // The kept row comes first. Its single hour 18 is stored as 18-19, a range that ends one hour
  // after the last hour given, and its price reads 0 since none was posted.
  expect(working_hours.map(({ cron, price, category_id }: Record<string, unknown>) => [cron, price, category_id])).toEqual([['0 18-19 * * 1', 0, 1], ['0 9-21 * * *', 11, null]])
})

it('a cashier sees how often members book and cancel', async () => {
  const path = 'GET v2/member_reservation_stats'
  expect((await member(path)).status).toBe(403)
  const { data } = await as(account.cashier)(`${path}?sort=-inactive_reservations_count&limit=5`)
  expect(data).toHaveLength(5)
  expect(data).toContainEqual(expect.objectContaining({ reservations_count: 7, inactive_reservations_count: 2 }))
  // A period with no active members gives an empty list, not rows with zero counts.
  expect((await admin(`${path}?filter[active_between]=2020-01-01,2020-01-02`)).data).toEqual([])
})
