import dayjs from 'dayjs'
import { showDeviceDate } from '@/app/dates'
import { t } from '@/app/i18n'
import type { Message } from '@/models/Message'
import type { MessageThread } from '@/models/MessageThread'

export const isGroup = ({ players }: Pick<MessageThread, 'players'>) => players.length > 2

/** A short text for a message in a list. Pictures and proposed court times have a fixed text. */
export function previewOf({ message, multimedia_type }: Message) {
  if (typeof message !== 'string') return t('predloeniTermini')
  return message || (multimedia_type === 'image' ? t('image') : '')
}

/** "Today", "Yesterday", a weekday during the last week, otherwise the date. */
export function messageTime(moment: string) {
  const days = dayjs().startOf('day').diff(dayjs(moment).startOf('day'), 'day')
  if (days === 0 || days === 1) return `${t(days ? 'juer' : 'danas')} ${showDeviceDate(moment, 'LT')}`
  return showDeviceDate(moment, days > 1 && days < 7 ? 'ddd LT' : 'DD.MM.YYYY.')
}
