import { moment } from '../clock'
import { anyOf, calls, fail, refuse, resource, text, type Body, type Call } from '../engine'
import { notify, showNotification } from '../notify'
import { say } from '../texts'
import { notificationKinds, notifications, type NotificationRow } from '../tables/notifications'
import { selectMembers } from './users'

const mine = (call: Call) => notifications.where(row => call.isMe(row.user_id))
const unread = (call: Call) => mine(call).filter(row => !row.read_at)

resource<NotificationRow>({
  paths: ['notification'],
  table: notifications,
  show: showNotification,
  rows: mine,
  readers: (row, call) => call.isMe(row.user_id),
  filter: {
    type: anyOf(row => row.type),
    '-type': value => row => !value.split(',').includes(row.type),
    read: value => row => value !== 'unread' || !row.read_at,
  },
  may: { update: (row, call) => call.isMe(row.user_id) },
  update(row) {
    row.read_at ??= moment()
  },
})

calls({
  'POST v2/notification': call => {
    if (!call.isAdministrator()) fail(403, 'nematePravoNaOvuRadnju')
    const body = text(call.body, 'body', '') ?? ''
    if (!body.trim() || body.length > 300) refuse({ body: [{ hr: 'Tekst mora imati od 1 do 300 znakova.', en: 'The text needs 1 to 300 characters.' }] })
    const people = selectMembers(call.body.filter as Body | null, call)
    if (!people.length) refuse({ filter: [{ hr: 'Nijedan član ne odgovara odabiru.', en: 'No member fits this choice.' }] })
    const title = text(call.body, 'title', '')
    notify('Notification', people.map(user => user.id), {
      message: title ? `${title}: ${body}` : body,
      link: text(call.body, 'link', '') ?? '',
      from: call.me.id,
      club: call.clubId,
    })
  },
  'GET v2/notification/number': call => unread(call).length,
  'GET v2/notification/all': call => {
    for (const row of unread(call)) row.read_at = moment()
  },
  'POST v2/notification/subscribe': ({ me, body }) => {
    const token = text(body, 'token', '')
    if (token && !me.push_tokens.includes(token)) me.push_tokens.push(token)
  },
  'GET v2/notifications': call => notificationKinds.map(kind => showKind(kind, call)),
  'POST v2/notifications': call => {
    const kind = notificationKinds.find(({ key }) => key === call.body.key) ?? fail(404, 'No such kind')
    const { me } = call
    me.turned_kinds = me.turned_kinds.includes(kind.key) ? me.turned_kinds.filter(key => key !== kind.key) : [...me.turned_kinds, kind.key]
    return showKind(kind, call)
  },
})

const showKind = ({ key, title, value }: (typeof notificationKinds)[number], { me, language }: Call) =>
  ({ key, title: say(title, language), value: value !== me.turned_kinds.includes(key) })
