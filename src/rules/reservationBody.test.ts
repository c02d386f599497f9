/*
 * Checks the life of a booking request: whether the choices are complete, which of them go into
 * the body, and whether the booking can be found again after a lost response. The last check feeds
 * the output of `reservationBody` into `findCreatedBooking`, so both must agree on names, players
 * and categories.
 */
import { expect, it } from 'vitest'
import type { CourtDay, ReservationSlot } from '@/models/PlayingCourt'
import type { Team } from '@/models/Team'
import { isComplete, findCreatedBooking, reservationBody, type Party } from './reservationBody'

const [own, partner, pair, otherPair] = [6, 12, 100001, 100002].map(id => ({ id })) as Team[]
const [group, category] = [{ id: 200001 }, { id: 3, name: 'Training' }]
/**
 * Deliberately out of order, so that the expected `times` prove the sorting.
 */
const slots = [1100, 1000].map(time => ({ id: 0, time })) as ReservationSlot[]

/** Choices for all types of bookings at once. */
const everything = { player: partner, pairs: [pair, otherPair], group, guest: 'Ana', category } as Omit<Party, 'type'>
const booking = { date: '2026-06-01', courtId: 2, chosen: slots, note: 'Balls', repeat: 0, everyOtherWeek: false }

// The note is the name unless the type has its own: a guest's name, or "" for a school group,
// which `??` keeps. Type "players" is sent without a `type` field.
it.each([
  ['players', { players: [own, partner], group: {}, name: 'Balls' }],
  ['guest', { players: [own, {}], group: {}, name: 'Ana', type: 'guest' }],
  ['in_behalf', { players: [partner], group: {}, name: 'Balls', type: 'in_behalf' }],
  ['doubles', { players: [pair, otherPair], group: {}, name: 'Balls', type: 'doubles' }],
  ['school_group', { players: [own, {}], group, name: '', type: 'school_group' }],
  ['special', { players: [], group: {}, name: 'Balls', type: 'special', category }],
] as const)('%s: sends only the choices for this type', (type, expected) => {
  expect(reservationBody({ ...booking, party: { type, ...everything } }, own!)).toEqual({
    date: '2026-06-01', court_id: 2, times: [slots[1], slots[0]], repeat: 0, every_other_week: false, ...expected,
  })
})

it('a booking without a partner has an empty second side', () => {
  expect(reservationBody({ ...booking, party: { type: 'players', pairs: [], guest: '' } }, own!).players).toEqual([own, {}])
})

// A guest's name is trimmed, so a blank one doesn't count. A partner doesn't replace the category
// that "special" requires.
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
] as const)('%s with %o can be booked: %s', (type, chosen, expected) => {
  expect(isComplete({ type, pairs: [], guest: '', ...chosen } as Party)).toBe(expected)
})

// The third column overrides fields of the booked slot. For a guest the empty second side is
// dropped, so only id 6 is compared and the name has to tell Ana from Ivo. A free court has id 0,
// which ends the search at once.
it.each([
  ['the requested booking', {}, {}, 7],
  ['the booking for a guest', { type: 'guest', guest: 'Ana' }, { players: [{ id: 6 }], name: 'Ana' }, 7],
  ['no booking for another guest from another device', { type: 'guest', guest: 'Ivo' }, { players: [{ id: 6 }], name: 'Ana' }, undefined],
  ['no booking for another player', { player: { id: 13 } }, {}, undefined],
  ['no booking by another account', {}, { created_by: { id: 4 } }, undefined],
  ['no special booking of another category', { type: 'special', category }, { players: [], category: { name: 'Cup' } }, undefined],
  ['no booking on a free court', {}, { id: 0, players: [] }, undefined],
])('after a lost response finds %s', (_, party, booked, expected) => {
  const body = reservationBody({ ...booking, party: { type: 'players', pairs: [], guest: '', player: partner, ...party } as Party }, own!)
  const slot = { id: 7, type: 'players', name: 'guest' in party ? '' : 'Balls', players: [{ id: 6 }, { id: 12 }], created_by: { id: 6 }, category: null, ...booked }
  // The keys are slot times, because the search looks up each sent time in the day.
  const day = { 1000: { time: 1000, ...slot }, 1100: { time: 1100, ...slot } } as unknown as CourtDay
  expect(findCreatedBooking(body, day, 6)).toBe(expected)
  // Every requested slot must carry the same booking id. With 7 at 10:00 and 8 at 11:00, even a
  // row that matched before finds nothing.
  expect(findCreatedBooking(body, { ...day, 1100: { ...day[1100]!, id: 8 } }, 6)).toBeUndefined()
})
