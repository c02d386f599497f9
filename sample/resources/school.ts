/*
 * Manages training groups with their trainers and pupils, and the attendance and reports kept for
 * a pupil at a training. Such a record names a booking, and the booking names the group, which
 * decides who may write: its trainers and the club's administrators. Pupils, their parents and
 * staff may read as well. Changes of membership go through `changeGroup`, which checks rights
 * before the change and updates the group's thread after it.
 */
import { moment } from '../clock'
import { anyOf, fail, idOf, idsOf, picture, resource, routes, show, showAll, staff, text, type Call } from '../engine'
import { notify } from '../notify'
import { isSelfOrParent, isTrainer, person } from '../people'
import { isBlocked } from '../rights'
import { endPlanWithoutGroup, updateGroupThread, without } from '../school'
import { openThread } from '../threads'
import { displayName, teams, users } from '../tables/accounts'
import { bookings } from '../tables/bookings'
import { attendances, reports, trainingsOf, type AttendanceRow, type ReportBody, type ReportRow } from '../tables/pupils'
import { trainingGroups, type TrainingGroupRow } from '../tables/school'
import { subscriptionsOf, summaryOf } from './subscriptions'
import { teamResource } from './teams'

/**
 * Being listed as a trainer isn't enough: a trainer who is blocked in the group's club has no
 * rights over the group.
 */
const isTrainerOf = (group: TrainingGroupRow, call: Call) =>
  group.trainers.some(id => call.isMe(id)) && !isBlocked(call.user, group.club_id)
const manages = (group: TrainingGroupRow, call: Call) => isTrainerOf(group, call) || call.isAdministrator(group.club_id)

function showPupil(id: number, group: TrainingGroupRow, call: Call) {
  // Other members of the group can see the pupil but not what he pays for: they get null and an
  // empty list instead of the subscriptions.
  const seesSubscription = manages(group, call) || staff(group, call) || isSelfOrParent(call, id)
  return {
    ...show(teamResource, teams.need(id), call),
    description: '',
    active_subscription: seesSubscription ? summaryOf(id, group.club_id) : null,
    ...(call.includes.has('subscriptions') && { subscriptions: seesSubscription ? subscriptionsOf(id, group.club_id) : [] }),
  }
}

const trainingGroupResource = resource<TrainingGroupRow>({
  paths: ['training_group'],
  table: trainingGroups,
  show: ({ id, name, image, trainers, thread_id }) => ({
    id,
    name,
    image,
    trainers: trainers.map(person),
    thread_id,
    active_subscription: null,
  }),
  include: {
    players: (group, call) => group.pupils.map(id => showPupil(id, group, call)),
    // Rows are filtered one by one, so a pupil gets his own attendance and a trainer everyone's.
    // `attendanceResource` is declared further down, which works because this function runs only
    // on a request.
    attendances: (group, call) => {
      const trainings = trainingsOf(group.id).map(({ id }) => id)
      return showAll(attendanceResource, attendances.where(row => trainings.includes(row.reservation_id) && mayRead(row, call)), call)
    },
  },
  filter: { trainer: anyOf(group => group.trainers) },
  order: 'name',

  may: { create: (group, call) => isTrainer(call, group.club_id) || call.isAdministrator(group.club_id), update: manages, delete: manages },
  fields: { name: text, image: picture() },
  required: ['name'],
  // Whoever creates the group becomes its first trainer. Ids without a stored user are dropped
  // silently.
  defaults: call => ({
    name: '',
    image: null,
    club_id: call.clubId,
    trainers: [call.me.id],
    pupils: idsOf(call.body.players).filter(id => users.get(id)),
    thread_id: 0,
    created_at: moment(),
  }),
  // The thread is opened from the saved row, so it gets the final name and members. Until then
  // `thread_id` is 0.
  create(save) {
    const group = save()
    group.thread_id = openThread(group.name, [...group.trainers, ...group.pupils]).id
    return group
  },
  // The group is removed first, so that it no longer counts among a pupil's groups when
  // `endPlanWithoutGroup` runs.
  delete({ pupils, club_id }, remove) {
    remove()
    for (const id of pupils) endPlanWithoutGroup(id, club_id)
  },
})

/**
 * Shared by the four routes below. `change` must assign new lists to the group before
 * `updateGroupThread` reads it, and the answer includes the pupils even if the request didn't ask
 * for them.
 */
function changeGroup(call: Call, change: (group: TrainingGroupRow) => void) {
  const group = trainingGroups.need(call.id('group_id'))
  if (!manages(group, call)) fail(403, 'nematePravoNaOvuRadnju')
  change(group)
  updateGroupThread(group)
  return show(trainingGroupResource, group, call.withIncludes('players'))
}

/**
 * The id is read from the stored user rather than from the body, so the lists get no id without a
 * user.
 */
const userId = (call: Call) => users.need(idOf(call.body) ?? 0).id
/**
 * Adding someone twice has no effect: [3, 5] with 5 stays [3, 5], and with 8 it becomes [3, 5, 8].
 */
const withId = (ids: number[], id: number) => [...new Set([...ids, id])]

routes({
  'POST v2/training_group/:group_id/user': call => changeGroup(call, group => { group.pupils = withId(group.pupils, userId(call)) }),
  'DELETE v2/training_group/:group_id/user/:id': call => changeGroup(call, group => {
    // The pupil leaves the list before his plan is looked at, for the same reason as when a group
    // is deleted.
    group.pupils = without(group.pupils, call.id())
    endPlanWithoutGroup(call.id(), group.club_id)
  }),
  'POST v2/training_group/:group_id/trainer': call => changeGroup(call, group => { group.trainers = withId(group.trainers, userId(call)) }),
  'DELETE v2/training_group/:group_id/trainer/:id': call => changeGroup(call, group => { group.trainers = without(group.trainers, call.id()) }),
})

/** A record about a pupil at a training: attendance or report. */
interface TrainingRecord {
  /**
   * The pupil, not the trainer who writes the record.
   */
  user_id: number
  /**
   * Id of the booking in which the training takes place.
   */
  reservation_id: number
}

const training = ({ reservation_id }: TrainingRecord) => bookings.get(reservation_id)
/**
 * Goes from the record to its booking and on to the group. The result is undefined if the booking
 * is gone or belongs to no group.
 */
const groupOf = (row: TrainingRecord) => trainingGroups.get(training(row)?.school_group_id)
const startOf = (row: TrainingRecord) => training(row)?.from ?? ''

/**
 * Without a group nobody may write, not even an administrator, because there is no club to check
 * rights against.
 */
const mayWrite = (row: TrainingRecord, call: Call) => {
  const group = groupOf(row)
  return group !== undefined && manages(group, call)
}
const mayRead = (row: TrainingRecord, call: Call) =>
  isSelfOrParent(call, row.user_id) || mayWrite(row, call) || staff({ club_id: groupOf(row)?.club_id }, call)

/**
 * Attendance requests name the pupil as `user` and reports as `player`; both give the same pair of
 * ids.
 */
const readIds = (call: Call, userKey: 'user' | 'player'): TrainingRecord => ({
  user_id: users.need(idOf(call.body[userKey]) ?? 0).id,
  reservation_id: bookings.need(idOf(call.body.reservation) ?? 0).id,
})

/**
 * A pupil and a training together identify a record. Both `create` methods look here first, so
 * neither adds a second row for the pair.
 */
const findFor = <R extends TrainingRecord>(rows: R[], { user_id, reservation_id }: TrainingRecord) =>
  rows.find(row => row.user_id === user_id && row.reservation_id === reservation_id)

const attendanceResource = resource<AttendanceRow>({
  paths: ['attendance'],
  table: attendances,
  everyClub: true,
  plainArray: true,
  readers: mayRead,
  filter: { reservation: anyOf(row => row.reservation_id), user: anyOf(row => row.user_id), school_group: anyOf(row => groupOf(row)?.id) },
  sort: { from: startOf },
  order: '-from,id',
  may: { create: mayWrite, delete: mayWrite },
  defaults: call => readIds(call, 'user'),
  // Marking a pupil as present again returns the stored row, so repeated requests do no harm.
  create: (save, call) => findFor(attendances.rows, readIds(call, 'user')) ?? save(),
})

/**
 * Both lists are needed, or the request fails with 422. Other properties of the sent value are
 * dropped.
 */
const reportBody = (value: unknown): ReportBody => {
  const { notes, questionary } = (value ?? {}) as Partial<ReportBody>
  return Array.isArray(notes) && Array.isArray(questionary) ? { notes, questionary } : fail(422, 'No report', { data: ['No report'] })
}

resource<ReportRow>({
  paths: ['school_performance'],
  table: reports,
  everyClub: true,
  show: report => ({ id: report.id, created_at: report.created_at, from: startOf(report), data: report.data }),
  readers: mayRead,
  /** The latest reports, in the order of their trainings. */
  rows(call) {
    const { player, school_group } = call.filters
    // `player` can list several pupils, as in "4,9", while `school_group` takes a single id.
    const matching = reports.where(row => (!player || player.split(',').includes(String(row.user_id))) && (!school_group || school_group === String(groupOf(row)?.id)))
    // Sorted from oldest to newest, so the latest are at the end: of 8 reports with a limit of 3,
    // `slice(-3)` keeps the last three. Without a limit all stay.
    return matching.sort((a, b) => (startOf(a) < startOf(b) ? -1 : 1)).slice(-(call.limit ?? matching.length))
  },
  sort: { from: startOf },
  order: 'from,id',
  may: { create: mayWrite, update: mayWrite },
  fields: { data: (sent, key) => (key in sent ? reportBody(sent[key]) : undefined) },
  defaults: call => ({ ...readIds(call, 'player'), trainer_id: call.me.id, data: reportBody(call.body.data), created_at: moment() }),
  create(save, call) {
    const stored = findFor(reports.rows, readIds(call, 'player'))
    // A second report for the same training replaces the text and the trainer but keeps
    // `created_at`. Returning here also means that nobody is notified again.
    if (stored) return Object.assign(stored, { data: reportBody(call.body.data), trainer_id: call.me.id })
    const report = save()
    // Parents are found from their side: a user is a parent if his `children` include the pupil.
    const parents = users.where(({ children }) => children.includes(report.user_id)).map(({ id }) => id)
    const pupil = displayName(users.need(report.user_id))
    // The `!` on `groupOf` relies on `mayWrite`, the rule for creating, which is false for a
    // training without a group.
    notify('Notification', [report.user_id, ...parents], {
      message: { hr: `Novi izvještaj s treninga: ${pupil}`, en: `New report from training: ${pupil}` },
      link: `/school/${groupOf(report)!.id}/${report.user_id}/${report.id}`,
      from: call.me.id,
      club: groupOf(report)!.club_id,
    })
    return report
  },
})
