/*
 * Lets members read their notifications, choose which kinds they get and register devices, and
 * lets administrators write to a selection of members. Read state is kept on each notification as
 * a time, while choices and push tokens are kept on the user.
 */
import { moment } from '../clock'
import { anyOf, fail, failOnErrors, resource, routes, text, type Body, type Call } from '../engine'
import { notify, showNotification } from '../notify'
import { translate } from '../texts'
import { notificationCategories, notifications, type NotificationRow } from '../tables/notifications'
import { selectMembers } from './users'

const ownNotifications = (call: Call) => notifications.where(row => call.isMe(row.user_id))
/**
 * An empty read_at is what marks a notification as unread.
 */
const unread = (call: Call) => ownNotifications(call).filter(row => !row.read_at)

resource<NotificationRow>({
  paths: ['notification'],
  table: notifications,
  show: showNotification,
  rows: ownNotifications,
  readers: (row, call) => call.isMe(row.user_id),
  filter: {
    type: anyOf(row => row.type),
    '-type': value => row => !value.split(',').includes(row.type),
    // Only the value unread filters; with another value every row passes.
    read: value => row => value !== 'unread' || !row.read_at,
  },
  may: { update: (row, call) => call.isMe(row.user_id) },
  // Keeps the first reading time when the notification is updated again.
  update(row) {
    row.read_at ??= moment()
  },
})

routes({
  'POST v2/notification': call => {
    if (!call.isAdministrator()) fail(403, 'nematePravoNaOvuRadnju')
    const body = text(call.body, 'body', '') ?? ''
    // Text of spaces alone is refused, but the limit counts the text as sent, including spaces at
    // its ends. The title added later is not counted.
    if (!body.trim() || body.length > 300) failOnErrors({ body: [{ hr: 'Tekst mora imati od 1 do 300 znakova.', en: 'The text needs 1 to 300 characters.' }] })
    const people = selectMembers(call.body.filter as Body | null, call)
    if (!people.length) failOnErrors({ filter: [{ hr: 'Nijedan član ne odgovara odabiru.', en: 'No member fits this choice.' }] })
    const title = text(call.body, 'title', '')
    notify('Notification', people.map(user => user.id), {
      message: title ? `${title}: ${body}` : body,
      link: text(call.body, 'link', '') ?? '',
      from: call.me.id,
      by: null,
      club: call.clubId,
    })
  },
  'GET v2/notification/number': call => unread(call).length,
  'GET v2/notification/all': call => {
    for (const row of unread(call)) row.read_at = moment()
  },
  'POST v2/notification/subscribe': ({ me, body }) => {
    const token = text(body, 'token', '')
    // The check for an existing token makes repeated registration harmless: one device is stored
    // once per user.
    if (token && !me.push_tokens.includes(token)) me.push_tokens.push(token)
  },
  'GET v2/notifications': call => notificationCategories.map(category => showSetting(category, call)),
  'POST v2/notifications': call => {
    const category = notificationCategories.find(({ key }) => key === call.body.key) ?? fail(404, 'No such kind')
    const { me } = call
    // Each request flips the category, so sending it twice restores the earlier setting.
    me.toggled_categories = me.toggled_categories.includes(category.key)
      ? me.toggled_categories.filter(key => key !== category.key)
      : [...me.toggled_categories, category.key]
    return showSetting(category, call)
  },
})

/**
 * The stored list holds departures from the defaults, not the categories switched on. A category
 * with default true shows false once listed, and one with default false shows true.
 */
const showSetting = ({ key, title, value }: (typeof notificationCategories)[number], { me, language }: Call) =>
  ({ key, title: translate(title, language), value: value !== me.toggled_categories.includes(key) })
