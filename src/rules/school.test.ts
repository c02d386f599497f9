/*
 * Checks the rules for pupils' reports, attendance and subscriptions on small literal data. The
 * merge cases reduce a report to its note titles and scores. The attendance cases count against a
 * fixed time, so the real clock plays no part.
 */
import { expect, it } from 'vitest'
import { attendanceOf, blankReport, isPaused, mergeReports } from './school'
import { newPlan, warningText } from './subscription'
import { t } from '@/app/i18n'

it('a new report has one empty note, and a questionnaire with a message for each row', () => {
  const { notes, questionary } = blankReport()
  expect(notes).toEqual([{ title: '', description: '' }])
  expect(questionary.filter(row => 'heading' in row)).toHaveLength(8)
  expect(questionary.filter(row => 'score' in row && row.score === 0)).toHaveLength(28)
  expect(questionary.filter(({ name }) => t(name, null, 'hr') === name)).toEqual([])
})

it('two trainers write a report on the same pupil, and both keep their changes', () => {
  const report = (notes: string[], ...scores: number[]) => ({ notes: notes.map(title => ({ title, description: '' })), questionary: scores.map(score => ({ name: '', score })) })
  const join = (...[stored, opened, own]: Parameters<typeof mergeReports>) => {
    const { notes, questionary } = mergeReports(stored, opened, own)
    return [notes.map(({ title }) => title), questionary.map(row => 'score' in row && row.score)]
  }
  // `own` left the first score at the opened 0, so the stored 1 stays. It changed the others to 5,
  // which beats the stored 2.
  expect(join(report(['Servis'], 1, 2, 0), report([''], 0, 0, 0), report(['Bekhend'], 0, 5, 5))).toEqual([['Servis', 'Bekhend'], [1, 5, 5]])
  // 'b' was opened but is no longer stored: the other trainer removed it, so it stays out although
  // `own` still has it.
  expect(join(report(['a', 'c'], 1), report(['a', 'b'], 1), report(['a', 'b', 'd'], 1))).toEqual([['c', 'a', 'd'], [1]])
  // 'a' was opened and is missing from `own`, which counts as a removal, so the stored copy
  // doesn't bring it back.
  expect(join(report(['a'], 1), report(['a'], 1), report(['b'], 2))).toEqual([['b'], [2]])
})

const now = Date.parse('2026-05-10T12:00Z')
const on = (id: number, day: string) => ({ id, from: `2026-05-${day}T16:00:00Z` })
/**
 * Training 4 starts four hours after `now`, so it is only held if it is marked.
 */
const trainings = [on(1, '01'), on(2, '08'), on(3, '09'), on(4, '10'), on(5, '17')]

// 99 matches no training and adds nothing to the count: 2 of 3 are missed, which rounds to 67.
it.each([
  ['two of three', [1, 3], 3, 2, 33],
  ['none', [], 3, 0, 100],
  ['one marked before it begins', [1, 2, 3, 4], 4, 4, 0],
  ['a cancelled training', [1, 99], 3, 1, 67],
])('counts the trainings that a pupil attended: %s', (_, attended, held, count, missed) => {
  const arrivals = attendanceOf(trainings, attended.map(reservation_id => ({ reservation_id })), now)
  expect([arrivals.held.length, arrivals.count, arrivals.missed]).toEqual([held, count, missed])
})

it('a subscription is paused if the pupil or the whole plan is paused', () => {
  expect([isPaused({ status: 'active', is_paused: 0 }), isPaused({ status: 'pause', is_paused: 0 }), isPaused({ status: 'active', is_paused: 1 })]).toEqual([false, true, true])
})

it('the default warnings contain the number of days', () => {
  const { warnings } = newPlan('')
  expect(warnings.map(({ when }, i) => warningText(i as 0 | 1, when))).toEqual([expect.stringMatching(/ 10 dana\. /), expect.stringMatching(/ 20 dana\. /)])
})
