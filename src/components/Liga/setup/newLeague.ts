/*
 * Provides the drafts of new leagues and saves them. A wizard passes `newPyramid()` or `newElo()`
 * to `useNewLeague`, which gives `useNewCompetition` the functions to store, find and continue.
 * The first save creates the league together with its groups; a save with an id updates the league
 * and, for a pyramid, then its existing groups.
 */
import { useNewCompetition } from '@/components/Competition/useNewCompetition'
import { League } from '@/models/League'
import { LeagueGroup } from '@/models/LeagueGroup'
import { leaguePath } from '@/rules/competition'
import { useAuthStore } from '@/store/auth'

/**
 * The default is evaluated at each call, so each draft gets its own time, and its two finish dates
 * are identical.
 */
const commonDefaults = (now = new Date().toISOString()) => ({
  name: '',
  is_doubles: false,
  type: 'private' as League['type'],
  show_on_velmora: true,
  show_in_club: true,
  finish_date: now as string | null,
  finish_onboarding: now as string | null,
  description: '',
})

/** The defaults of a new pyramid league. */
export const newPyramid = () => ({
  ...commonDefaults(),
  classification: 'pyramid' as const,
  freeze: 1 as 0 | 1,
  start_date: new Date().toISOString() as string | null,
  number_of_groups: 1 as number | null,
  players_in_groups: 3 as number | null,
  move_up: 0 as number | null,
  move_down: 0 as number | null,
  rounds_of_play: 1 as number | null,
  playing_sets: null as number | null,
  game_in_set: null as number | null,
  last_set: null as string | null,
  points: null as number | null,
  groups_custom_points: 0 as 0 | 1,
  points_loser: null as number | null,
  points_set_winner: 0,
  points_match: null as number | null,
  show_tournament: 1,
})

/** The defaults of a new Elo league. It has one group. The wizard doesn't ask for these numbers, so they are fixed. */
export const newElo = () => ({
  ...commonDefaults(),
  classification: 'elo' as const,
  number_of_groups: 1,
  players_in_groups: 3,
  rounds_of_play: 1,
  playing_sets: 1,
  game_in_set: 1,
  last_set: 1,
  points: 1,
  points_loser: 1,
})

export type PyramidDraft = ReturnType<typeof newPyramid>
/**
 * The literal `classification` tells the two drafts apart, so checking it gives access to the
 * fields of a pyramid.
 */
export type LeagueDraft = PyramidDraft | ReturnType<typeof newElo>

/** The groups of a new league, with empty places. */
export function groupListOf(draft: LeagueDraft) {
  const players_in_groups = draft.players_in_groups ?? 0
  // All groups refer to this one array, so changing a place in one of them would change it in the
  // others too.
  const players = Array.from({ length: players_in_groups }, () => ({ display_name: '', order: 0 }))
  // An Elo draft has no `move_up`; this is then `false`, and spreading `false` adds no fields.
  const moves = 'move_up' in draft && { move_up: draft.move_up, move_down: draft.move_down }
  // Two groups become "Grupa 1" and "Grupa 2". A cleared number counts as 0 and gives an empty
  // list.
  return Array.from({ length: draft.number_of_groups ?? 0 }, (_, i) => ({ name: `Grupa ${i + 1}`, order: null, players_in_groups, ...moves, players }))
}

/** Applies changed settings to the groups that were created with the league. */
async function updateGroups(league: number, { players_in_groups: players_in_group, move_up, move_down }: PyramidDraft) {
  const { groups = [] } = await League.include('groups').find(league)
  // Saves the groups in parallel. One failure rejects the whole, although other groups may already
  // be stored.
  await Promise.all(groups.map(({ id }) => new LeagueGroup({ id, players_in_group, move_up, move_down }).save()))
}

/** Holds and saves the league that a wizard creates. */
export const useNewLeague = <T extends LeagueDraft>(defaults: T) => useNewCompetition(defaults, {
  done: 'Uspješno ste spremili novu ligu',
  async store(settings: T, id) {
    const status = settings.type === 'open' ? '2' : '0'
    // Only a league without an id sends `groupList`. On a later save the groups exist already, so
    // they are updated one by one below instead.
    const stored = await new League({ ...settings, status, ...(id ? { id } : { groupList: groupListOf(settings) }) }).save()
    if (id && settings.classification === 'pyramid') await updateGroups(id, settings)
    return stored
  },
  findOwn: () => League.where('player', (useAuthStore().user as { id: number }).id).all(),
  find: id => League.include('admins', 'documents').find(id),
  // The type comes from the saved league, but the classification from the defaults, which never
  // change it.
  next: ({ id, type }) => `${leaguePath({ id, classification: defaults.classification })}/${type === 'open' ? 'open' : 'privat'}`,
})
