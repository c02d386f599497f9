import { expect, it } from 'vitest'
import type { ReservationSlot } from '@/models/PlayingCourt'
import type { Team } from '@/models/Team'
import { isComplete, reservationBody, type Party } from './reservationBody'

const [own, partner, pair, otherPair] = [6, 12, 100001, 100002].map(id => ({ id })) as Team[]
const [group, category] = [{ id: 200001 }, { id: 3 }]
const slots = [1100, 1000].map(time => ({ id: 0, time })) as ReservationSlot[]

/** Everything that a dialog can hold, whatever it was chosen for. */
const everything = { player: partner, pairs: [pair, otherPair], group, guest: 'Ana', category } as Omit<Party, 'type'>
const booking = { date: '2026-06-01', courtId: 2, chosen: slots, note: 'Balls', repeat: 0, everyOtherWeek: false }

it.each([
  ['players', { players: [own, partner], group: {}, name: 'Balls' }],
  ['guest', { players: [own, {}], group: {}, name: 'Ana', type: 'guest' }],
  ['in_behalf', { players: [partner], group: {}, name: 'Balls', type: 'in_behalf' }],
  ['doubles', { players: [pair, otherPair], group: {}, name: 'Balls', type: 'doubles' }],
  ['school_group', { players: [own, {}], group, name: '', type: 'school_group' }],
  ['special', { players: [], group: {}, name: 'Balls', type: 'special', category }],
] as const)('%s: sends what belongs to it and nothing chosen for another type', (type, expected) => {
  expect(reservationBody({ ...booking, party: { type, ...everything } }, own!)).toEqual({
    date: '2026-06-01', court_id: 2, times: [slots[1], slots[0]], repeat: 0, every_other_week: false, ...expected,
  })
})

it('books alone with an empty place beside the own team', () => {
  expect(reservationBody({ ...booking, party: { type: 'players', pairs: [], guest: '' } }, own!).players).toEqual([own, {}])
})

it.each([
  ['players', {}, true],
  ['guest', { guest: ' ' }, false],
  ['guest', { guest: 'Ana' }, true],
  ['in_behalf', {}, false],
  ['in_behalf', { player: partner }, true],
  ['doubles', { pairs: [pair] }, false],
  ['doubles', { pairs: [pair, otherPair] }, true],
  ['school_group', {}, false],
  ['special', { player: partner }, false],
] as const)('%s with %o may be booked: %s', (type, chosen, expected) => {
  expect(isComplete({ type, pairs: [], guest: '', ...chosen } as Party)).toBe(expected)
})
