import dayjs from 'dayjs'
import { computed, reactive, ref, watch } from 'vue'
import { dismiss, toast, toasts } from './toast'
import { useNow } from './useNow'
import { useRights } from './useRights'
import { dayOf } from '@/app/dates'
import { t } from '@/app/i18n'
import { beyondDaysAhead, daysAhead, passedUntil } from '@/rules/booking'
import { midnightOf } from '@/app/clubTime'

const isDay = (text: string | undefined) => /^\d{4}-\d\d-\d\d$/.test(text ?? '') && dayjs(text).isValid()

/**
 * The day that a court screen shows, and the way to the next: members start from today, staff go back as
 * far as they like, and who steps beyond the days that his membership lets him book is told so.
 */
export function useCourtDaySteps(start?: string) {
  const now = useNow()
  const { user, isAdmin, isStaff } = useRights()

  const day = ref(isDay(start) ? start! : dayOf())
  /** Its midnight. */
  const date = computed(() => midnightOf(day.value))
  /** The day on which the screen opens again later. Empty for today: that is another day by then. */
  const reopensOn = computed(() => (day.value === dayOf(now.value) ? '' : day.value))
  const direction = ref<-1 | 1>(1)

  const membership = computed(() => user.value?.membership)
  const isFirst = computed(() => !isStaff.value && daysAhead(date.value, now.value) <= 0)
  const isBeyond = computed(() => !isAdmin.value && beyondDaysAhead(date.value, membership.value, now.value))

  const passed = computed(() => passedUntil(date.value, now.value))

  const earliest = computed(() => (isStaff.value ? undefined : dayjs(now.value).startOf('day').toDate()))
  const latest = computed(() => {
    const span = membership.value?.max_reservation_span
    const today = dayjs(now.value).startOf('day')
    return (isStaff.value || span === undefined ? today.add(18, 'year') : today.add(span, 'day')).toDate()
  })

  function go(to: Date) {
    direction.value = to < date.value ? -1 : 1
    day.value = dayOf(to)
  }

  /** Answers whether there was a way. */
  function step(by: -1 | 1) {
    direction.value = by
    if (by < 0 && isFirst.value) return false
    go(dayjs(date.value).add(by, 'day').toDate())
    return true
  }

  function tellLimit() {
    const { name = '', max_reservation_span = 0 } = membership.value ?? {}
    const notice = [t('Vaše članstvo"') + name + t('"omogućuje rezervaciju'), max_reservation_span, t('dana unaprijed')].join(' ')
    // Who taps on through the days needs to be told once.
    toasts.filter(({ text }) => text === notice).forEach(dismiss)
    toast.info(notice, null, 5000)
  }
  watch(day, () => isBeyond.value && tellLimit(), { immediate: true })

  // Staff open past days on purpose.
  watch(() => dayOf(now.value), (today, before) => {
    if (day.value === before || (!isStaff.value && day.value < today)) go(dayjs(today).toDate())
  })

  return reactive({ day, date, reopensOn, direction, isFirst, isBeyond, passed, earliest, latest, go, step })
}

export type CourtDaySteps = ReturnType<typeof useCourtDaySteps>
