/*
 * Manages a club's subscription plans and the rows that tie pupils to them. A plan holds the
 * common price and status, while a pupil's row can hold its own price and a pause, and `summary`
 * merges the two. Rights on both come from the plan's club. Pupils get onto a plan through the
 * route at the end, and the `user_subscription` resource then changes or deletes their row.
 */
import { moment } from '../clock'
import { asSent, fail, flag, idsOf, numberOrNull, oneOf, resource, routes, staff, text, textOrNull, type Call, type Field } from '../engine'
import { isTrainer } from '../people'
import { subscriptionsIn } from '../school'
import { users } from '../tables/accounts'
import { plans, subscriptions, type PlanRow, type SubscriptionRow, type Warning } from '../tables/pupils'

const planOf = (subscription: SubscriptionRow) => plans.need(subscription.plan_id)
/**
 * Administrators and trainers of the plan's own club, whichever club the call is for.
 */
const mayWrite = (plan: PlanRow, call: Call) => call.isAdministrator(plan.club_id) || isTrainer(call, plan.club_id)

/**
 * `id` is the plan's and `pivot_id` the pupil's row, which is the one to use for a change or
 * deletion. A null price means the plan's price: with a plan at 40, null shows 40, but an own
 * price of 0 stays 0.
 */
function summary(row: SubscriptionRow) {
  const { id, name, price, status } = planOf(row)
  return { id, name, price: row.price ?? price, status, is_paused: row.is_paused, pivot_id: row.id }
}

/** The plan in a pupil's record. */
export const summaryOf = (userId: number, clubId: number) => subscriptionsIn(userId, clubId).map(summary).at(0) ?? null
export const subscriptionsOf = (userId: number, clubId: number) => subscriptionsIn(userId, clubId).map(summary)

resource<PlanRow>({
  paths: ['subscription'],
  table: plans,
  plainArray: true,
  order: 'id',
  // Staff can read plans even if they may not write them.
  readers: (plan, call) => mayWrite(plan, call) || staff(plan, call),
  may: { create: mayWrite, update: mayWrite, delete: mayWrite },
  fields: {
    name: text,
    description: text,
    interval: oneOf('month', '3months', '6months', '12months'),
    price: numberOrNull,
    bank_account: textOrNull,
    status: oneOf('active', 'pause'),
    sending_bills: oneOf('first', 'middle', 'between', 'last'),
    automatic_bill_sending: flag,
    start_date: text,
    warnings: asSent<Warning[]>(),
  },
  required: ['name'],
  // A new plan gets the club of the call. `club_id` isn't among the fields above, so it isn't
  // offered as an input.
  defaults: call => ({
    club_id: call.clubId, name: '', description: '', interval: 'month', price: null, bank_account: null, status: 'active', sending_bills: 'first',
    automatic_bill_sending: false, start_date: moment(), warnings: [],
  }),
  delete(plan, remove) {
    // Pupils' rows go before the plan does, because `planOf` needs the plan of each row that is
    // left.
    for (const { id } of subscriptions.where(row => row.plan_id === plan.id)) subscriptions.remove(id)
    remove()
  },
})

const mayChange = (row: SubscriptionRow, call: Call) => mayWrite(planOf(row), call)
/**
 * An absent key or an empty string gives undefined instead of a price, so an empty input isn't
 * read as a number.
 */
const ownPrice: Field<number | null> = (body, key) => (key in body && body[key] !== '' ? numberOrNull(body, key, undefined) : undefined)

// Has no right to create, as new rows come from the route below. `is_paused` is kept as 1 or 0,
// not as a boolean.
resource<SubscriptionRow>({
  paths: ['user_subscription'],
  table: subscriptions,
  everyClub: true,
  readers: mayChange,
  may: { update: mayChange, delete: mayChange },
  fields: { is_paused: (body, key) => (key in body ? (flag(body, key, undefined) ? 1 : 0) : undefined), price: ownPrice },
})

routes({
  /** Puts pupils on a plan, instead of their current one. Those who are already on it keep their price and pause. */
  'POST v2/subscription/:subscription_id/user': call => {
    const plan = plans.need(call.id('subscription_id'))
    if (!mayWrite(plan, call)) fail(403, 'nematePravoNaOvuRadnju')
    // Ids without a user are dropped without an error.
    for (const user_id of idsOf(call.body.users).filter(id => users.get(id))) {
      const current = subscriptionsIn(user_id, plan.club_id)
      // Goes on to the next pupil before anything is removed or added.
      if (current.some(row => row.plan_id === plan.id)) continue
      // The lookup was made for the plan's club, so this ends the pupil's other plans there before
      // the new one starts.
      for (const { id } of current) subscriptions.remove(id)
      // With a null price the pupil pays the plan's price until an own one is set.
      subscriptions.add({ user_id, plan_id: plan.id, is_paused: 0, price: null })
    }
  },
})
