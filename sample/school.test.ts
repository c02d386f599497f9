// @vitest-environment node
import { beforeEach, expect, it } from 'vitest'
import { as } from './caller'
import { day } from './clock'
import { seedAll } from './seed'
import { account } from './tables/accounts'
import { personId } from './seed/accounts'
import { court } from './seed/courts'
import { plans, subscriptions, trainingsOf } from './tables/pupils'
import { group } from './seed/school'
import { trainingGroups } from './tables/school'

beforeEach(seedAll)

/**
 * Destructuring a mapped array makes each caller possibly undefined to the type checker, hence the
 * `!` at the calls.
 */
const [admin, trainer, member, parent, pupil] = [account.admin, account.trainer, account.member, personId.parent, personId.child].map(as)
/**
 * A function and not a constant, because the rows exist only after the seeding before each test.
 */
const training = () => trainingsOf(group.a).at(-1)!
const attendance = () => ({ school_group: { id: group.a }, reservation: { id: training().id }, user: { id: personId.child } })

it('a trainer records an attendance once, and only the pupil, their parents and staff see it', async () => {
  expect((await member!('POST v2/attendance', { json: attendance() })).status).toBe(403)
  const { data } = await trainer!('POST v2/attendance', { json: attendance() })
  // A second entry by someone else answers with the first one's id instead of adding a row.
  expect((await admin!('POST v2/attendance', { json: attendance() })).data.id).toBe(data.id)
  const present = (by: typeof trainer) => by!(`GET v2/attendance?filter[reservation]=${training().id}`).then(answer => answer.data.length)
  // Someone outside the training gets an empty list rather than an error, so the count is 0.
  expect(await Promise.all([trainer, parent, pupil, member].map(present))).toEqual([1, 1, 1, 0])
  expect((await trainer!(`DELETE v2/attendance/${data.id}`)).status).toBe(204)
  expect(await present(trainer)).toBe(0)
})

it('a trainer’s second report for the same pupil and training replaces the first', async () => {
  const { school_group, reservation, user: player } = attendance()
  const report = (title: string) => ({ school_group, reservation, player, data: { notes: [{ title, description: '' }], questionary: [] } })
  const first = (await trainer!('POST v2/school_performance', { json: report('one') })).data
  const second = (await trainer!('POST v2/school_performance', { json: report('two') })).data
  // The same id with the new title shows that the first report was overwritten. Its `from` comes
  // from the training, as the request doesn't send it.
  expect(second).toMatchObject({ id: first.id, from: training().from, data: { notes: [{ title: 'two' }] } })
  expect((await trainer!(`GET v2/reservation/${training().id}`)).data.school_performances).toEqual({ [personId.child]: { id: first.id } })
  expect((await member!(`GET v2/school_performance/${first.id}`)).status).toBe(403)
  expect((await parent!(`GET v2/school_performance/${first.id}`)).status).toBe(200)
  // The parent is told of the report as well, with a link that names the group, the pupil and the
  // report.
  expect((await parent!('GET v2/notification')).data.data[0].data.link).toBe(`/school/${group.a}/${personId.child}/${first.id}`)
})

it('pupils are notified when rain stops their training and when it is cancelled', async () => {
  const { data } = await trainer!('POST v2/reservation', {
    json: { court_id: court.clay, date: day(1), times: [{ time: 1300 }], players: [{ id: account.trainer }, {}], group: { id: group.a } },
  })
  // Keeps the part of the type after the last backslash, which is the class name without its
  // namespace.
  const received = async (by: typeof trainer) =>
    (await by!('GET v2/notification')).data.data.map(({ type }: { type: string }) => type.split('\\').at(-1))
  await as(account.cashier)('PUT v2/club/1', { json: { id: 1, weather: 'open', weather_message: 'Rain' } })
  expect((await trainer!(`DELETE v2/reservation/${data.id}`)).status).toBe(204)
  // The newest notification comes first, so the cancellation stands before the weather. The
  // trainer cancelled the training themselves and is told only of the weather.
  expect(await received(pupil)).toEqual(['ReservationCanceled', 'WeatherUpdate'])
  expect(await received(trainer)).toEqual(['WeatherUpdate'])
})

it('a trainer puts a whole group on a plan, and a pupil who was already on it keeps their price', async () => {
  // Gives the active subscription of each player in the group's order, or null for a player
  // without one. The positions can therefore be compared before and after a change.
  const plan = async (by = trainer) => {
    const { players } = (await by!(`GET v2/training_group/${group.a}?include=players,players.subscriptions`)).data
    return players.map((player: { active_subscription: object | null }) => player.active_subscription)
  }
  const before = await plan()
  expect(before).toMatchObject([{ status: 'active', is_paused: 0 }, { is_paused: 1 }, { price: 30 }, { status: 'pause' }, null, null])
  // Another member can read the group, but every subscription in it appears as null.
  expect((await plan(member)).every((held: unknown) => held === null)).toBe(true)

  const [weekly] = plans.rows
  const users = [personId.child, 18, 27, 36, 45, 54].map(id => ({ id }))
  const join = (by: typeof trainer) => by!(`POST v2/subscription/${weekly!.id}/user`, { json: { users, type: 'schoolGroup', type_id: group.a, all: true } })
  expect((await join(member)).status).toBe(403)
  await join(trainer)
  // All six are now on the plan at 45, except the third, who was on it at 30 and keeps that price.
  expect((await plan()).map((held: { id: number; price: number }) => [held.id, held.price]))
    .toEqual([45, 45, 30, 45, 45, 45].map(price => [weekly!.id, price]))

  // The id was read before the group joined and still works, so joining kept the paused
  // subscription's row instead of making a new one.
  const { pivot_id } = before[1]
  await trainer!(`PUT v2/user_subscription/${pivot_id}`, { json: { id: pivot_id, is_paused: false } })
  expect((await plan())[1]).toMatchObject({ is_paused: 0, price: 45 })
  await trainer!(`DELETE v2/subscription/${weekly!.id}`)
  // Deleting the plan ends the subscriptions of all six players.
  expect(await plan()).toEqual(Array(6).fill(null))
})

it('a pupil’s plan ends when they leave their last group or the club', async () => {
  const pupilsWithPlan = () => subscriptions.rows.map(({ user_id }) => user_id)
  // Four users have a plan at the start. Their ids are kept here because the rows disappear in the
  // steps below.
  const [first, second, third, fourth] = pupilsWithPlan()
  // The first pupil now has two groups, so leaving one keeps the plan. The second has only the
  // one, and loses it.
  await admin!(`POST v2/training_group/${group.b}/user`, { json: { id: first } })
  await admin!(`DELETE v2/training_group/${group.a}/user/${first}`)
  await admin!(`DELETE v2/training_group/${group.a}/user/${second}`)
  expect(pupilsWithPlan()).toEqual([first, third, fourth])
  // Leaving the club ends the third pupil's plan and also takes them out of the group.
  await admin!('PUT v2/club/member', { json: { delete: [{ id: third }] } })
  expect(pupilsWithPlan()).toEqual([first, fourth])
  const { players } = (await admin!(`GET v2/training_group/${group.a}?include=players`)).data
  expect(players.map(({ id }: { id: number }) => id)).not.toContain(third)
  await admin!(`DELETE v2/training_group/${group.a}`)
  // Deleting the group counts as leaving it: the fourth pupil loses the plan, while the first
  // still has the other group.
  expect(pupilsWithPlan()).toEqual([first])
})

it('a trainer who leaves the club loses their groups, and another trainer takes over the trainings', async () => {
  // Holds the row itself, not a copy, so the last check sees what later requests changed in it.
  const led = training()
  const rename = () => trainer!(`PUT v2/training_group/${group.b}`, { json: { name: 'Grupa C' } })
  // The rename works first, which shows that the 403 after it comes from leaving the club.
  expect((await rename()).status).toBe(200)
  await admin!('PUT v2/club/member', { json: { delete: [{ id: account.trainer }] } })
  expect((await rename()).status).toBe(403)
  expect((await trainer!('POST v2/training_group', { json: { name: 'Grupa D', players: [] } })).status).toBe(403)
  expect((await trainer!(`GET v2/thread/${trainingGroups.need(group.b).thread_id}`)).status).toBe(403)
  expect((await trainer!(`DELETE v2/reservation/${led.id}`)).status).toBe(403)

  // Having left the club, the trainer can still delete their own account.
  expect((await trainer!(`DELETE v2/user/${account.trainer}`)).status).toBe(204)
  // The training outlives its trainer: it isn't deleted, and the administrator is now its only
  // side.
  expect(led).toMatchObject({ deleted_at: null, sides: [account.admin] })
})
