import { expect, it } from 'vitest'
import type { Team } from '@/models/Team'
import { opponentOf, startingSides } from './resultEntry'

const team = (id: number, ...players: number[]) => ({ id, players: players.map(player => ({ id: player })) }) as Team
const [own, other, third] = [team(1, 1), team(2, 2), team(3, 3)]
const [pair, second, rivals] = [team(101, 1, 4), team(102, 1, 5), team(103, 2, 3)]

const unset = { options: {}, partner: [], elo: '', isDoubles: false }
it.each([
  ['a new entry starts with the user alone', unset, [own]],
  ['a doubles with nobody', { ...unset, isDoubles: true }, []],
  ['a scheduled match with its sides', { ...unset, options: { prepopulated: true, bothPlayers: [other, third] }, partner: [other, third] }, [other, third]],
  ['a correction with the sides as the score has them', { ...unset, options: { prepopulated: true, bothPlayers: [other, third] }, stored: [third, other] }, [third, other]],
  ['a named opponent beside the user', { ...unset, partner: [other] }, [own, other]],
  ['an Elo league with the user', { ...unset, elo: 1, options: { prepopulated: true, bothPlayers: [] }, partner: [own] }, [own]],
  ['an Elo doubles with one of his pairs, never both', { elo: 1, isDoubles: true, options: { prepopulated: true, bothPlayers: [] }, partner: [pair, second] }, [pair]],
  ['an Elo match that an administrator chose with its sides', { ...unset, elo: 1, options: { prepopulated: true, bothPlayers: [other, third] }, partner: [own] }, [other, third]],
])('%s', (_case, opening, sides) => {
  expect(startingSides(opening, own)).toEqual(sides)
})

it('finds whose play the user may describe', () => {
  expect([[own, other], [other, own], [other, third], [pair, rivals], [rivals, pair]].map(sides => opponentOf(sides, 1)?.id)).toEqual([2, 2, 2, 103, 103])
})
