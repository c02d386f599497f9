import dayjs from 'dayjs'
import { showDate } from '@/app/dates'
import { t } from '@/app/i18n'
import type { Message } from '@/models/Message'
import type { MessageThread } from '@/models/MessageThread'

/** Two talk with each other; from three members on it is a group. */
export const isGroup = ({ players }: Pick<MessageThread, 'players'>) => players.length > 2

/** The first words of a message, or what stands in for a picture or proposed times. */
export function previewOf({ message, multimedia_type }: Message) {
  if (typeof message !== 'string') return t('predloeniTermini')
  return message || (multimedia_type === 'image' ? t('image') : '')
}

/** Today and yesterday by name, the days of the past week by theirs, all others by date; by the reader's own clock. */
export function calendarTime(moment: string) {
  const value = new Date(moment)
  const days = dayjs().startOf('day').diff(dayjs(value).startOf('day'), 'day')
  if (days === 0 || days === 1) return `${t(days ? 'juer' : 'danas')} ${showDate(value, 'LT')}`
  return showDate(value, days > 1 && days < 7 ? 'ddd LT' : 'DD.MM.YYYY.')
}
