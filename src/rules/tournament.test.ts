/*
 * Checks the names of rounds and places, the points, and the rules that tell reserves, winners and
 * losers apart. Entrants and matches are partial objects with just the fields that the rules read,
 * cast to the full types.
 */
import { expect, it } from 'vitest'
import { isReserve, losersOf, placeLabel, pointsTable, roundChoices, roundName, winnerIn } from './tournament'
import type { Game } from '@/models/Game'
import type { Entrant } from '@/models/Tournament'

it.each([
  [1, 'Finale'],
  [4, 'Osmina finala, Četvrtina finala, Polufinale, Finale'],
  [6, 'Prvo kolo, Šesnaestina finala, Osmina finala, Četvrtina finala, Polufinale, Finale'],
  [7, 'Prvo kolo, Drugo kolo, Šesnaestina finala, Osmina finala, Četvrtina finala, Polufinale, Finale'],
  [8, 'Prvo kolo, Drugo kolo, Treće kolo, Šesnaestina finala, Osmina finala, Četvrtina finala, Polufinale, Finale'],
])('names the rounds of a bracket with %i rounds', (rounds, names) => {
  // Rounds are named from the final backwards as far as the round of 32 players; what is left at
  // the start is numbered. With 7 rounds, round 1 has 2 ** 5 = 32 matches, which has no name of
  // its own, so it is "Drugo kolo".
  expect(Array.from({ length: rounds }, (_, i) => roundName(i, rounds)).join(', ')).toBe(names)
})

it('offers seven rounds at most, the final first', () => {
  expect(roundChoices(2)).toEqual([{ label: 'Finale', round: 1 }, { label: 'Polufinale', round: 0 }])
  // The list ends after seven labels, so the last one has index 6 and round 8 − 1 − 6 = 1. Round 0
  // can't be chosen.
  expect(roundChoices(8).at(-1)).toEqual({ label: '1/64 finala', round: 1 })
})

it.each([['*', 'pobjednik'], ['5/5', 'Finale'], ['3/5', 'etvrtfinale'], ['2/8', '1/64 finala'], [null, 'Prvo kolo']])('the status %j is shown as %s', (mark, name) => {
  expect(placeLabel(mark)).toBe(name)
})

it('distinguishes reserves from competitors who lost their first match, also in a tournament without points', () => {
  const entrant = (final_score: number | null, final_status: string | null = null) =>
    ({ pivot: { final_status, final_score, seed: null } }) as Entrant
  // Passes the same objects that are in the list, since the position is found by identity.
  const reserves = (cup_scoring: number | null, players: Entrant[]) =>
    players.map(team => isReserve({ players, number_of_players: 2, cup_scoring }, team))
  // With points, a missing score marks a reserve at any position, while a score of 0 doesn't.
  expect(reserves(250, [entrant(90), entrant(null), entrant(0), entrant(null)])).toEqual([false, true, false, true])
  // Without points, the position decides: index 2 is beyond the two places. Index 3 is too, but
  // its status shows that it played.
  expect(reserves(null, [entrant(null), entrant(null), entrant(null), entrant(null, '2/3')])).toEqual([false, false, true, false])
})

it('shows the points for each place', () => {
  expect(pointsTable(250).map(({ points }) => points)).toEqual([250, 150, 90, 45, 20, 10, 5, 2])
})

const [anna, ben] = [{ id: 1 }, { id: 2 }]
const game = (fields: object) => ({ players: [anna, ben], result: null, is_surrendered: null, live: null, ...fields }) as unknown as Game

it('finds the winner of a match that was played, given up or cancelled', () => {
  // The result has the sides in a different order.
  const played = game({ result: { players: [ben, anna], winner: 1 } })
  // In a match without a result, `is_surrendered` is the number of the side that gave up, so 1
  // makes the second side win. A live match has no winner yet, even with a result.
  expect([
    played,
    game({ is_surrendered: 1 }),
    game({ is_surrendered: 2 }),
    game({ is_surrendered: 3 }),
    game({}),
    game({ live: 1, result: { players: [anna, ben], winner: 0 } }),
  ].map(match => winnerIn(match)?.id)).toEqual([1, 2, 1, undefined, undefined, undefined])
  // A match that was given up has no result, so it adds no loser here.
  expect(losersOf([played, game({ is_surrendered: 1 }), game({ players: [anna] })])).toEqual([ben])
})
