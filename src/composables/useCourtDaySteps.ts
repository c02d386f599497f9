import dayjs from 'dayjs'
import { computed, reactive, ref, watch } from 'vue'
import { dismiss, toast, toasts } from './toast'
import { useNow } from './useNow'
import { useRights } from './useRights'
import { dayOf } from '@/app/dates'
import { t } from '@/app/i18n'
import { isTooFarAhead, daysAhead, passedUntil } from '@/rules/booking'
import { midnightOf } from '@/app/clubTime'

const isDay = (text: string | undefined) => /^\d{4}-\d\d-\d\d$/.test(text ?? '') && dayjs(text).isValid()

/**
 * The day that a court screen shows, and steps to the next and the previous one. Only staff can open past days. A
 * notice appears when a user opens a day that their membership doesn't allow them to book yet.
 */
export function useCourtDaySteps(start?: string) {
  const now = useNow()
  const { user, isAdmin, isStaff } = useRights()

  const day = ref(isDay(start) ? start! : dayOf())
  /** Midnight at the start of the day. */
  const date = computed(() => midnightOf(day.value))
  /** The day to show when the user comes back to the screen. Empty for today: the user may come back tomorrow. */
  const dayToRestore = computed(() => (day.value === dayOf(now.value) ? '' : day.value))
  const direction = ref<-1 | 1>(1)

  const membership = computed(() => user.value?.membership)
  const isFirst = computed(() => !isStaff.value && daysAhead(date.value, now.value) <= 0)
  /** The user's membership doesn't allow them to book this day yet. */
  const isBeyondLimit = computed(() => !isAdmin.value && isTooFarAhead(date.value, membership.value, now.value))

  /** Time code: slots before it are over. */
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

  /** Returns false if the user can't go back any further. */
  function step(by: -1 | 1) {
    direction.value = by
    if (by < 0 && isFirst.value) return false
    go(dayjs(date.value).add(by, 'day').toDate())
    return true
  }

  function showLimit() {
    const { name = '', max_reservation_span = 0 } = membership.value ?? {}
    const notice = [t('Vaše članstvo"') + name + t('"omogućuje rezervaciju'), max_reservation_span, t('dana unaprijed')].join(' ')
    // Replaces the notice of the previous day.
    toasts.filter(({ text }) => text === notice).forEach(dismiss)
    toast.info(notice, null, 5000)
  }
  watch(day, () => isBeyondLimit.value && showLimit(), { immediate: true })

  // At midnight the screen moves on to the new day, but not from a past day that staff have opened.
  watch(() => dayOf(now.value), (today, yesterday) => {
    if (day.value === yesterday || (!isStaff.value && day.value < today)) go(dayjs(today).toDate())
  })

  return reactive({ day, date, dayToRestore, direction, isFirst, isBeyondLimit, passed, earliest, latest, go, step })
}

export type CourtDaySteps = ReturnType<typeof useCourtDaySteps>
