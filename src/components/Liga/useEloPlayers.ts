/*
 * Lets the viewer pick players for an Elo league in a dialog, and removes players from it. Both
 * requests run through the one `change` made for the view, whose `busy` goes to the page together
 * with the two actions.
 */
import { defineAsyncComponent } from 'vue'
import type { LeagueView } from './useLeagueView'
import { showError, showErrorOr } from '@/composables/showError'
import { useChanges } from '@/composables/useChanges'
import { openDialog } from '@/composables/useDialog'
import type { Team } from '@/models/Team'

const ModalMembersAll = defineAsyncComponent(() => import('@/components/Members/ModalMembersAll.vue'))

/** Adds players to a running Elo league and removes them. Every member can add players, only managers can remove them. */
export function useEloPlayers(view: LeagueView) {
  const { busy, change } = useChanges(view)

  const addPlayer = (team: Team) => change('add', () => view.league!.admit({ players: [team] }), {
    done: 'Uspješno ste se prijavili novog igrača u ligu',
    failed: showErrorOr('Došlo je do greške'),
  })
  const deletePlayer = ({ id }: Team) => change('delete', () => view.league!.dismiss({ id }, 'player'), { done: 'Uspješno je uklonjen igrač', failed: showError })

  // The dialog is the only caller of `addPlayer`, through its `player` event. `view.league!` is
  // read on opening, so the league must have loaded by then.
  const pick = () => openDialog(ModalMembersAll, {
    title: 'dodajteNoveIgraeULigu',
    isPlayer: false,
    isDoubles: view.league!.is_doubles,
    onPlayer: addPlayer,
  })

  return { busy, pick, deletePlayer }
}
