/*
 * Fills the groups of a league that the caller has loaded and hands over as `liga`. Operations
 * pass their request to `change` with a name, the messages and, for some, a `state` function that
 * reads a value from the server which the request alters. Random draws and draws by strength go
 * through `confirmDraw` first; `clear` and the repetition of a cycle don't. `league()` presumes a
 * loaded record, whereas the computed values also cope without one.
 */
import { computed } from 'vue'
import { confirmDraw } from '@/components/Competition/confirmDraw'
import { toast } from '@/composables/toast'
import { useChanges } from '@/composables/useChanges'
import type { RecordState } from '@/composables/useRecord'
import { showError, showInputError, showErrorOr } from '@/composables/showError'
import { League } from '@/models/League'
import { LeagueGroup } from '@/models/LeagueGroup'
import type { Team } from '@/models/Team'
import { competitorsWithoutGroup } from '@/rules/league'

const showErrorOrRetry = showErrorOr('Došlo je do greške, pokušajte ponovno')
const showErrorOrSorry = showErrorOr('Došlo je do greške')

/** Assigns the competitors of a league to its groups. Saves one change at a time, and shows it after it is saved. */
export function useDraw(liga: RecordState<League>) {
  const { busy, running, change } = useChanges(liga)
  const league = () => liga.record!
  const arrange = (action: 'strength' | 'random' | 'clear', done: string) => change(action, () => league().action(action), { done, failed: showErrorOrRetry })

  async function draw(action: 'strength' | 'random', done: string) {
    // One competitor in any group is enough. Groups that aren't loaded count as empty.
    const hasPlayers = league().groups?.some(group => group.players.length) ?? false
    if (await confirmDraw(hasPlayers)) await arrange(action, done)
  }

  return {
    busy,
    running,
    unplaced: computed(() => (liga.record ? competitorsWithoutGroup(liga.record) : [])),
    /** All places in the groups are taken. */
    isPopulated: computed(() => {
      const groups = liga.record?.groups ?? []
      // Adds up the free places: two groups for 3 with 3 and 2 competitors leave 0 + 1 = 1, so the
      // draw isn't complete. Without groups the sum would be 0 as well, hence the check of the
      // length.
      return groups.length > 0 && groups.reduce((free, group) => free + group.players_in_group - group.players.length, 0) === 0
    }),

    strength: () => draw('strength', 'Raspodijelili ste igrače po jačini'),
    random: () => draw('random', 'Raspodijelili ste igrače nasumično po grupama'),
    clear: () => arrange('clear', 'Igrači su maknuti'),
    /** Empties the groups and fills them from the last cycle: "inherit" by its results, "copy" as it started. */
    repeatLastCycle(action: 'inherit' | 'copy') {
      // Both requests form one change, with one message at the end. They must run in this order,
      // as clearing last would remove the new placement.
      const work = async () => {
        // A failure to clear is ignored, so the second request alone decides whether the change
        // succeeds.
        await league().action('clear').catch(() => undefined)
        await league().action(action)
      }
      const done = action === 'inherit' ? 'Raspodijelili ste igrače prema rezultatima prošlog ciklusa' : 'igraiSuRasporeeniKaoNaPoetkuPrologCiklusa'
      return change(action, work, { done, failed: showErrorOrRetry })
    },

    // Sends the present competitors of the group along with the new one, in a new array, so the
    // shown group doesn't change before the save.
    place: (group: LeagueGroup, team: Team) =>
      change('place', () => group.admit({ players: [...group.players, team] }), { done: 'Uspješno ste dodali igrača', failed: showErrorOrSorry }),
    takeOut: (group: LeagueGroup, { id }: Team) => change('takeOut', () => group.dismiss({ id }, 'player'), { done: 'Uspješno je uklonjen igrač', failed: showError }),

    addGroup: () => change('addGroup', () => new League({ id: league().id, number_of_groups: (league().groups?.length ?? 0) + 1 }).save(), {
      done: 'Uspješno ste spremili promjene',
      failed: showInputError,
      // Fetches the groups afresh instead of counting the held ones: with three groups it gives 3
      // before the save and 4 after it.
      state: async () => (await League.include('groups').find(league().id)).groups?.length,
    }),
    async deleteGroup(group: LeagueGroup) {
      // A group with competitors is refused here, without a request. The id in the name of the
      // change tells the deletions of different groups apart.
      if (group.players.length) toast.danger('Uklonite sve igrače iz grupe prije brisanja')
      else await change(`delete ${group.id}`, () => new LeagueGroup({ id: group.id }).delete(), { done: 'Grupa je obrisana', failed: showError })
    },
    reorder: (groups: LeagueGroup[]) => change('reorder', () => league().orderGroups(groups), { done: 'Redoslijed je spremljen', failed: showErrorOrRetry }),

    add: (team: Team) => change('add', () => league().admit({ players: [team] }), { done: 'Uspješno ste dodali igrače u ligu', failed: showErrorOrSorry }),
    remove: ({ id }: Team) => change('remove', () => league().dismiss({ id }, 'player'), { done: 'Uspješno ste uklonili igrače iz lige', failed: showErrorOrSorry }),

    /** Starts the league. `LeagueSetup` then opens the page of the running league. */
    async start() {
      // Comes before the toast, which would otherwise announce a start while another change is
      // still running.
      if (busy.value) return
      toast.info('Aktiviranje lige može potrajati nešto više vremena. Pričekajte...', null, 5000)
      const { id } = league()
      // Reads the status from the server, which is '4' once the start has been stored, whatever
      // the held record says.
      const state = async () => (await League.find(id)).status
      await change('start', () => new League({ id, status: '4' }).save(), { done: 'Liga je aktivirana', failed: showError, state })
    },
  }
}
