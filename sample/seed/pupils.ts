/*
 * Gives the first training group a past: who came to which training, three reports by the trainer,
 * and plans with subscriptions. `seedPupils` reads the finished trainings once and hands them to
 * `seedReports`, while `seedPlans` works from the pupils alone. Both pick pupils by their position
 * in the group, so the order of that list decides who gets which data. Groups and trainings must
 * be in their tables beforehand.
 */
import { moment, now, onDay } from '../clock'
import { account } from '../tables/accounts'
import type { BookingRow } from '../tables/bookings'
import { attendances, plans, reports, subscriptions, trainingsOf, type PlanRow, type ReportBody, type SubscriptionRow } from '../tables/pupils'
import { trainingGroups } from '../tables/school'
import { group } from './school'

/**
 * The first string of each row is the heading, the rest are items to be scored.
 */
const questions = [
  ['Progress', 'Overall progress of the player'],
  ['Serve and Return - Tactical Objective', 'Starts the point with a reliable serve', 'Places the serve to both sides', 'Returns most serves deep into the court'],
  ['Serve and Return - Technical Checkpoints', 'Tosses the ball to a steady height', 'Keeps balance through the whole serve', 'Shortens the backswing on the return'],
  ['Rally - Tactical Objective', 'Keeps the ball in play under pressure', 'Moves the opponent from side to side', 'Varies the height and depth of shots', 'Attacks short balls at the right moment', 'Recovers to a good position after each shot'],
  ['Rally - Technical Checkpoints', 'Prepares the racket early', 'Uses the right grip for each stroke', 'Hits the ball in front of the body', 'Finishes each stroke with a full follow-through', 'Adjusts to the ball with small steps'],
  ['Net Game - Tactical Objective', 'Approaches the net behind a strong shot', 'Places volleys into the open court', 'Covers the most likely passing shot', 'Finishes the point with a confident smash'],
  ['Net Game - Technical Checkpoints', 'Makes a split step before the volley', 'Keeps the racket head above the wrist', 'Volleys with a short and firm swing'],
  ['Does the player...?', 'Listen to the coach and follow advice', 'Respect opponents, partners and the rules', 'Stay calm after losing a point', 'Work hard in every training session'],
]

/**
 * Scores run from 1 to 5 and shift with area, item and level. At level 2, the second item of area
 * 1 gets 1 + (4 % 5) = 5, and the third wraps round to 1.
 */
const answers = (level: number): ReportBody['questionary'] => questions.flatMap(([heading, ...items], area) => [
  { name: heading!, heading: true as const },
  ...items.map((name, i) => ({ name, score: 1 + ((area + i + level) % 5) })),
])

/**
 * Counts back from the end of `past`, so it needs at least 15 finished trainings; with fewer, the
 * first report has no training to refer to. Each report is dated one hour after its training
 * ended.
 */
function seedReports(past: BookingRow[]) {
  const [keen, other] = trainingGroups.need(group.a).pupils
  const write = (user_id: number, training: BookingRow, level: number, notes: ReportBody['notes']) => reports.add({
    user_id,
    trainer_id: account.trainer,
    reservation_id: training.id,
    data: { notes, questionary: answers(level) },
    created_at: moment(new Date(Date.parse(training.to) + 3_600_000)),
  })
  write(other!, past.at(-15)!, 0, [{ title: 'Prvi dojam', description: 'Sluša upute i brzo uči. Servis treba više strpljenja.' }])
  write(keen!, past.at(-2)!, 1, [{ title: 'Servis', description: 'Izbačaj je mirniji nego prije mjesec dana.' }])
  write(keen!, past.at(-1)!, 2, [
    { title: 'Bekhend', description: 'Udara ispred tijela i prati loptu pogledom.' },
    { title: 'Za doma', description: 'Deset minuta preskakanja užeta svaki drugi dan.' },
  ])
}

function seedPlans() {
  // Has to be spread before the flags of a warning, or it would switch them off again.
  const silent = { text: '', app: false, push: false, mail: false }
  const add = (fields: Pick<PlanRow, 'name' | 'price'> & Partial<PlanRow>) => plans.add({
    club_id: 1,
    description: '',
    interval: 'month',
    bank_account: 'HR1210010051863000160',
    status: 'active',
    sending_bills: 'first',
    automatic_bill_sending: true,
    start_date: moment(onDay(-180)),
    warnings: [{ when: 10, ...silent, mail: true }, { when: 20, ...silent, app: true, mail: true }],
    ...fields,
  })
  const weekly = add({ name: 'Jednom tjedno', price: 45, description: 'Grupni trening, sat vremena' })
  const paused = add({ name: 'Ljetna škola', price: 80, status: 'pause' })
  add({ name: 'Dvaput tjedno', price: 75, sending_bills: 'middle' })
  add({ name: 'Natjecateljska grupa', price: 360, interval: '3months', sending_bills: 'between', automatic_bill_sending: false })

  // Four pupils for four cases: a regular subscription, a paused one, one with its own price of 30
  // instead of 45, and one to a plan that is itself paused.
  const [first, second, third, fourth] = trainingGroups.need(group.a).pupils
  const subscribe = (user_id: number, plan: PlanRow, more: Partial<SubscriptionRow> = {}) =>
    subscriptions.add({ user_id, plan_id: plan.id, is_paused: 0, price: null, ...more })
  subscribe(first!, weekly)
  subscribe(second!, weekly, { is_paused: 1 })
  subscribe(third!, weekly, { price: 30 })
  subscribe(fourth!, paused)
}

/** Attendances, reports and plans of the pupils. */
export function seedPupils() {
  // Compares `to` with the current time in the same text format, so a training still in progress
  // is left out.
  const past = trainingsOf(group.a).filter(({ to }) => to < moment(now()))
  const { pupils } = trainingGroups.need(group.a)
  for (const [week, training] of past.entries()) {
    // A remainder of 0 means absent: pupil 0 misses weeks 0, 5 and 10, pupil 1 misses weeks 3 and
    // 8.
    for (const [i, user_id] of pupils.entries()) if ((week + 2 * i) % 5) attendances.add({ user_id, reservation_id: training.id })
  }
  seedReports(past)
  seedPlans()
}
