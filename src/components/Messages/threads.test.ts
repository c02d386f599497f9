/*
 * Checks the texts of the message list against a fixed clock and the Croatian locale.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { messageTime, previewOf } from './threads'
import { setDateLanguage } from '@/app/dates'
import { Message } from '@/models/Message'

beforeEach(() => {
  setDateLanguage('hr')
  vi.useFakeTimers()
  // Half past midnight, so a message from 40 minutes ago already belongs to yesterday.
  vi.setSystemTime(new Date(2024, 2, 6, 0, 30))
})
afterEach(() => vi.useRealTimers())

// 29 February is 6 calendar days back and still gets a weekday; 28 February is 7 back and gets the
// date.
it.each([
  [new Date(2024, 2, 6, 0, 10), 'Danas 0:10'],
  [new Date(2024, 2, 5, 23, 50), 'Jučer 23:50'],
  [new Date(2024, 1, 29, 18), 'čet. 18:00'],
  [new Date(2024, 1, 28, 18), '28.02.2024.'],
])('shows the time of a message by calendar day: %s', (time, text) => {
  expect(messageTime(time.toISOString())).toBe(text)
})

it.each([
  [{ message: 'Bok', multimedia_type: '' }, 'Bok'],
  [{ message: 'Finale', multimedia_type: 'image' }, 'Finale'],
  [{ message: '', multimedia_type: 'image' }, 'Slika'],
  [{ message: [[{ time: 900 }]], multimedia_type: 'terms' }, 'Predloženi termini'],
])('has a short text for each type of message', (message, text) => {
  expect(previewOf(new Message(message))).toBe(text)
})
