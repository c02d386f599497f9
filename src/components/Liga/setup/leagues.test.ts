/*
 * Tests how a list's address fragment selects tab and filter, and which groups are built from the
 * drafts of new leagues.
 */
import { expect, it } from 'vitest'
import { viewOf } from '@/components/Competition/listFilters'
import { groupListOf, newElo, newPyramid } from './newLeague'

// A missing or unreadable fragment gives the same view as "#0".
it.each([['', 'club', 'otvorene'], ['#0', 'club', 'otvorene'], ['#4', 'club', 'aktivne'], ['#5', 'club', 'završene'], ['#2', 'mine', 'otvorene'], ['#17', 'mine', 'otvorene'], ['#x', 'club', 'otvorene']])(
  'a user opens the list with the fragment %j and sees the tab %s with the filter %s', (hash, tab, filter) => expect(viewOf(hash)).toEqual({ tab, filter }))

it('a new league gets groups with empty places; an Elo league gets one group, without promotion', () => {
  const groups = groupListOf({ ...newPyramid(), number_of_groups: 2, players_in_groups: 3, move_up: 1 })
  expect(groups.map(({ name, players }) => [name, players.length])).toEqual([['Grupa 1', 3], ['Grupa 2', 3]])
  expect(groups[0]).toMatchObject({ order: null, move_up: 1, move_down: 0 })
  // Compares whole groups, so a promotion number in the Elo group would fail here, while the
  // pyramid's groups carry both numbers.
  expect(groupListOf(newElo())).toEqual([{ name: 'Grupa 1', order: null, players_in_groups: 3, players: Array(3).fill({ display_name: '', order: 0 }) }])
})
