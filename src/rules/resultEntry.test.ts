/*
 * Checks which sides are filled in when the result dialog opens, and whom the user can rate
 * afterwards. `startingSides` takes the first case that applies, so several rows set competing
 * inputs to fix the order.
 */
import { expect, it } from 'vitest'
import type { Team } from '@/models/Team'
import { opponentOf, startingSides } from './resultEntry'

const team = (id: number, ...players: number[]) => ({ id, players: players.map(player => ({ id: player })) }) as Team
const [own, other, third] = [team(1, 1), team(2, 2), team(3, 3)]
/**
 * Player 1 is in both `pair` and `second`, so neither can be picked for the user automatically.
 */
const [pair, second, rivals] = [team(101, 1, 4), team(102, 1, 5), team(103, 2, 3)]

const unset = { options: {}, partner: [], elo: '', isDoubles: false }
// Stored sides win over `bothPlayers`, and two `bothPlayers` win over the Elo case, which is why
// the last row ignores `partner`.
it.each([
  ['a new entry starts with the user', unset, [own]],
  ['a doubles starts without sides', { ...unset, isDoubles: true }, []],
  ['a scheduled match starts with its sides', { ...unset, options: { prepopulated: true, bothPlayers: [other, third] }, partner: [other, third] }, [other, third]],
  ['a correction starts with the sides in the order of the result', { ...unset, options: { prepopulated: true, bothPlayers: [other, third] }, stored: [third, other] }, [third, other]],
  ['an entry with a chosen opponent starts with the user and the opponent', { ...unset, partner: [other] }, [own, other]],
  ['an Elo league starts with the user', { ...unset, elo: 1, options: { prepopulated: true, bothPlayers: [] }, partner: [own] }, [own]],
  ['an Elo doubles starts with the user’s only pair', { elo: 1, isDoubles: true, options: { prepopulated: true, bothPlayers: [] }, partner: [pair] }, [pair]],
  ['an Elo doubles of a user with several pairs starts without sides', { elo: 1, isDoubles: true, options: { prepopulated: true, bothPlayers: [] }, partner: [pair, second] }, []],
  ['an Elo match that an administrator selected starts with its sides', { ...unset, elo: 1, options: { prepopulated: true, bothPlayers: [other, third] }, partner: [own] }, [other, third]],
])('%s', (_case, opening, sides) => {
  expect(startingSides(opening, own)).toEqual(sides)
})

// Player ids are compared, not team ids: user 1 is in pair 101, so the opponent is 103 in either
// order. If the user plays on neither side, the first is returned.
it('finds the opponent whose play the user can rate', () => {
  expect([[own, other], [other, own], [other, third], [pair, rivals], [rivals, pair]].map(sides => opponentOf(sides, 1)?.id))
    .toEqual([2, 2, 2, 103, 103])
})
