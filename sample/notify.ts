import { moment } from './clock'
import { publish } from './realtime'
import { translate, type Text } from './texts'
import { displayName, users } from './tables/accounts'
import { clubs } from './tables/clubs'
import { notificationCategories, notifications, typeOf, type NotificationName, type NotificationRow } from './tables/notifications'

export const withClubName = (club: number | undefined, message: string) => [clubs.get(club)?.name, message].filter(Boolean).join(' · ')

export function showNotification({ id, type, read_at, from_id, created_at, message, link }: NotificationRow) {
  const from = users.get(from_id)
  return {
    id,
    type,
    read_at,
    data: { user: { image: from?.image ?? '/images/user.svg', name: from ? displayName(from) : 'Velmora' }, time: created_at, message, link },
  }
}

interface Content {
  message: Text
  link?: string
  /** The user whose name and picture are shown. */
  from?: number
  /** The user who caused the event, and isn't notified. `from` by default; null: all are notified. */
  by?: number | null
  /** The club whose name is put before the message. Set it if the link works only in this club. */
  club?: number
}

/** Sends a notification to these users, except the one who caused it and those who have its category switched off. */
export function notify(name: NotificationName, userIds: (number | null)[], { message, link = '', from, by = from, club }: Content) {
  const category = notificationCategories.find(({ names }) => names.includes(name))
  for (const id of new Set(userIds)) {
    const user = users.get(id)
    if (!user || user.deleted_at || id === by || (category && category.value === user.toggled_categories.includes(category.key))) continue
    const row = notifications.add({
      user_id: user.id,
      type: typeOf(name),
      read_at: null,
      from_id: from ?? null,
      created_at: moment(),
      message: withClubName(club, translate(message, user.lang)),
      link,
    })
    publish(`private-App.User.${user.id}`, 'NotificationCreated', showNotification(row))
  }
}
