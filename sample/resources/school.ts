import { isTrainer } from '../booking'
import { moment } from '../clock'
import { anyOf, calls, fail, idOf, idsOf, picture, resource, show, showAll, text, type Call } from '../engine'
import { person } from '../people'
import { followMembers, openThread } from '../threads'
import { teams, users } from '../world/accounts'
import { trainingGroups, type TrainingGroupRow } from '../world/school'
import { teamResource } from './teams'

const manages = (group: TrainingGroupRow, call: Call) => group.trainers.some(id => call.isMe(id)) || call.isAdministrator(group.club_id)
const everyone = (group: TrainingGroupRow) => [...group.trainers, ...group.pupils]

export const trainingGroupResource = resource<TrainingGroupRow>({
  paths: ['training_group'],
  table: trainingGroups,
  show: ({ id, name, image, trainers, thread_id }) => ({ id, name, image, trainers: trainers.map(person), thread_id, active_subscription: null }),
  include: { players: (group, call) => showAll(teamResource, group.pupils.map(id => teams.need(id)), call) },
  filter: { trainer: anyOf(group => group.trainers) },
  order: 'name',

  may: { create: (group, call) => isTrainer(call) || call.isAdministrator(group.club_id), update: manages, delete: manages },
  fields: { name: text, image: picture() },
  required: ['name'],
  fresh: call => ({
    name: '',
    image: null,
    club_id: call.clubId,
    trainers: [call.me.id],
    pupils: idsOf(call.body.players).filter(id => users.get(id)),
    thread_id: 0,
    created_at: moment(),
  }),
  create(save) {
    const group = save()
    group.thread_id = openThread(group.name, everyone(group)).id
    return group
  },
})

function change(call: Call, work: (group: TrainingGroupRow) => void) {
  const group = trainingGroups.need(call.id('group_id'))
  if (!manages(group, call)) fail(403, 'Not allowed')
  work(group)
  followMembers(group.thread_id, everyone(group))
  return show(trainingGroupResource, group, call.including('players'))
}

const someone = (call: Call) => users.need(idOf(call.body) ?? 0).id
const joined = (ids: number[], id: number) => [...new Set([...ids, id])]
const without = (ids: number[], id: number) => ids.filter(other => other !== id)

calls({
  'POST v2/training_group/:group_id/user': call => change(call, group => { group.pupils = joined(group.pupils, someone(call)) }),
  'DELETE v2/training_group/:group_id/user/:id': call => change(call, group => { group.pupils = without(group.pupils, call.id()) }),
  'POST v2/training_group/:group_id/trainer': call => change(call, group => { group.trainers = joined(group.trainers, someone(call)) }),
  'DELETE v2/training_group/:group_id/trainer/:id': call => change(call, group => { group.trainers = without(group.trainers, call.id()) }),
})
