/*
 * Tests how dates and distances read in each language, with the clock stopped at 13:30 on 10 June
 * 2026 in the club.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { endOfDay, setDateLanguage, showDate, showDistance } from './dates'
import { locale, localeCodes } from './i18n'
import { momentOf } from './clubTime'

// momentOf turns the club's 13:30 into the real moment, so the device's zone doesn't affect the
// results.
beforeEach(() => void vi.useFakeTimers({ now: momentOf(new Date(2026, 5, 10, 13, 30)) }))
afterEach(() => {
  vi.useRealTimers()
  locale.value = 'hr'
})

it('shows the time until a day in every language', () => {
  const texts = localeCodes.map(code => {
    locale.value = code
    return [showDistance(endOfDay('2026-06-13')), showDistance(endOfDay('2026-06-12'), true)]
  })
  expect(texts).toEqual([
    ['in 3 days', '2 days'], ['za 3 dana', '2 dana'], ['čez 3 dni', '2 dneva'], ['за 3 дана', '2 дана'], ['за 3 дена', '2 дена'],
    ['in 3 Tagen', '2 Tage'], ['dentro de 3 días', '2 días'], ['dans 3 jours', '2\u00a0jours'], ['tra 3 giorni', '2 giorni'],
  ])
})

// Counts are rounded down. The end of 10 June is almost 10.5 hours away, giving 10. The end of 30
// August is 81 days away, past the limit of 61 for days, and 81 / 30.4 gives 2 months.
it.each([
  ['2026-06-10', 'za 10 sati'],
  ['2026-06-09', 'prije 13 sati'],
  ['2026-08-30', 'za 2 mjeseca'],
  ['2028-06-10', 'za 2 godine'],
])('shows the time until or since %s as "%s"', (day, text) => expect(showDistance(endOfDay(day))).toBe(text))

it('shows nothing without a valid date', () => expect([showDistance(null), showDistance('x', true)]).toEqual(['', '']))

// dayjs keeps a language of its own, so both it and `locale` are set.
it('dates begin with the day and have 24 hours in every language', () => {
  const texts = localeCodes.map(code => {
    locale.value = code
    setDateLanguage(code)
    return showDate('2026-08-01T18:30:00Z', 'Do MMMM, LT')
  })
  expect(texts).toEqual([
    '1st August, 20:30', '1. kolovoza, 20:30', '1. avgust, 20:30', '1. август, 20:30', '1 август, 20:30',
    '1. August, 20:30', '1 de agosto, 20:30', '1er août, 20:30', '1 agosto, 20:30',
  ])
})
