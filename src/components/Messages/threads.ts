import dayjs from 'dayjs'
import { showDate } from '@/app/dates'
import { t } from '@/app/i18n'
import type { Message } from '@/models/Message'
import type { MessageThread } from '@/models/MessageThread'

/** Threads with three or more members are groups. */
export const isGroup = ({ players }: Pick<MessageThread, 'players'>) => players.length > 2

/** A short text for a message in a list. Pictures and proposed court times have a fixed text. */
export function previewOf({ message, multimedia_type }: Message) {
  if (typeof message !== 'string') return t('predloeniTermini')
  return message || (multimedia_type === 'image' ? t('image') : '')
}

/** "Today", "Yesterday", a weekday during the last week, otherwise the date. In the time zone of the device. */
export function calendarTime(moment: string) {
  const value = new Date(moment)
  const days = dayjs().startOf('day').diff(dayjs(value).startOf('day'), 'day')
  if (days === 0 || days === 1) return `${t(days ? 'juer' : 'danas')} ${showDate(value, 'LT')}`
  return showDate(value, days > 1 && days < 7 ? 'ddd LT' : 'DD.MM.YYYY.')
}
