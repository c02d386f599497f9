/*
 * Checks that time codes and weekly rules become the expected numbers and texts. The rule tests
 * switch the shared locale, so it goes back to Croatian after each test.
 */
import { afterEach, describe, expect, it } from 'vitest'
import { locale, type LocaleCode } from '@/app/i18n'
import { parseCron, parseTime } from './time'

afterEach(() => (locale.value = 'hr'))

// 1008.33 × 60 / 100 is 604.998 minutes, which is rounded to 605 and so gives 10:05.
it.each([
  [1050, 10, '10:30'],
  [1025, 10, '10:15'],
  [800, 8, '8:00'],
  [0, 0, '0:00'],
  // 10:05 has no whole number as time code.
  [1008.33, 10, '10:05'],
])('the time code %d is %i or %s', (code, hour, text) => expect([parseTime(code), parseTime(code, true)]).toEqual([hour, text]))

describe('a weekly rule', () => {
  // Sunday can be 0 or 7.
  it.each<[string, LocaleCode, string]>([
    ['1-5', 'hr', 'Pon-Pet'],
    ['1-5', 'en', 'Mon-Fri'],
    ['0,6', 'hr', 'Ned,Sub'],
    ['6,7', 'hr', 'Sub,Ned'],
    ['*', 'en', 'Every day'],
  ])('on the days %s is shown in %s as %s', (days, language, text) => {
    locale.value = language
    expect(parseCron(`0 8-22 * * ${days}`, 'days')).toBe(text)
  })

  it('shows its hours', () => expect(parseCron('0 8-22 * * *', 'hours')).toBe('8:00 - 22:00'))
})
