import { defineAsyncComponent } from 'vue'
import type { LeagueView } from './useLeagueView'
import { toast } from '@/composables/toast'
import { openDialog } from '@/composables/useDialog'
import { useSave } from '@/composables/useSave'
import type { Team } from '@/models/Team'

const ModalMembersAll = defineAsyncComponent(() => import('@/components/Members/ModalMembersAll.vue'))

/** Who plays a running Elo league: every member may bring somebody, its managers also take people out. */
export function useEloPlayers(view: LeagueView) {
  const { busy, save } = useSave()

  async function addPlayer(team: Team) {
    if (!await save(() => view.league!.admit({ players: [team] }), 'Došlo je do greške')) return
    toast.success('Uspješno ste se prijavili novog igrača u ligu')
    await view.reload()
  }

  async function deletePlayer({ id }: Team) {
    if (!await save(() => view.league!.dismiss({ id }, 'player'))) return
    toast.success('Uspješno je uklonjen igrač')
    await view.reload()
  }

  const pick = () => openDialog(ModalMembersAll, {
    title: 'dodajteNoveIgraeULigu',
    isPlayer: false,
    showTennisSchool: false,
    isDoubles: view.league!.is_doubles,
    onPlayer: addPlayer,
  })

  return { busy, pick, deletePlayer }
}
