import { dayOf } from '@/app/dates'
import { latestOf, useNewCompetition } from '@/components/Competition/useNewCompetition'
import { Tournament } from '@/models/Tournament'
import { useAuthStore } from '@/store/auth'

/** The defaults of a new tournament. */
export const newCup = () => ({
  name: '',
  is_doubles: false,
  price: null as number | null,
  online_payment: 0 as 0 | 1,
  access_level: 'private' as Tournament['access_level'],
  application_deadline: dayOf() as string | null,
  active_to: dayOf() as string | null,
  active_from: dayOf() as string | null,
  players_in_groups: 0,
  number_of_players: null as number | null,
  league_id: null as string | null,
  playing_sets: null as number | null,
  game_in_set: null as number | null,
  last_set: null as string | null,
  description: '',
  cup_scoring: null as number | null,
  show_on_velmora: true,
  show_in_club: true,
})

export type CupDraft = ReturnType<typeof newCup>

/** Left out for a consolation draw: its wizard doesn't ask for them, so the back end decides. */
const decidedByBackEnd = { cup_scoring: undefined, show_on_velmora: undefined, show_in_club: undefined }

/** The defaults of a tournament for the competitors of a finished league. */
export const ofLeague = (name: string, id: string, is_doubles: boolean): CupDraft => ({ ...newCup(), name: `${name} — Turnir`, is_doubles, number_of_players: 0, league_id: id })

/** The latest tournament that the user has created. After a lost response, it shows whether the save succeeded. */
export const findLatest = async () => latestOf(await findOwn())
const findOwn = () => Tournament.where('admins', (useAuthStore().user as { id: number }).id).limit(1000).all()

/** Holds and saves the tournament that a wizard creates. */
export const useNewCup = (defaults: CupDraft, isRepassage: boolean) => useNewCompetition(defaults, {
  done: 'Uspješno ste spremili novi kup',
  store: (settings, id) =>
    new Tournament({ ...settings, ...(isRepassage && decidedByBackEnd), id, status: settings.access_level === 'open' ? '2' : '0' }).save(),
  findOwn,
  find: id => Tournament.include('admins', 'players', 'rounds', 'documents').find(id),
  next({ id, access_level }) {
    if (access_level === 'open') return `/cup/${id}/open`
    return `/cup/${id}/${defaults.league_id ? 'liga_create' : 'privat'}`
  },
})
