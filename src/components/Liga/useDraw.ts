/*
 * Distributes the competitors of a loaded league over its groups and finally starts it. Most
 * operations hand `change` a name, a request and the texts for success and failure. `start`
 * instead uses `save` and sets `running` itself, since it has its own toasts and moves to another
 * page. The computed values accept a missing record; operations that call `league()` don't.
 */
import { computed } from 'vue'
import { useRouter } from 'vue-router'
import { toast } from '@/composables/toast'
import { useChanges } from '@/composables/useChanges'
import type { RecordState } from '@/composables/useRecord'
import { useSave } from '@/composables/useSave'
import { League } from '@/models/League'
import { LeagueGroup } from '@/models/LeagueGroup'
import type { Team } from '@/models/Team'
import { localePath } from '@/router/locale'
import { leaguePath } from '@/rules/competition'
import { waitingIn } from '@/rules/league'

const retry = 'Došlo je do greške, pokušajte ponovno'

/** Puts the competitors of a league into its groups. One change at a time; each shows once it is stored. */
export function useDraw(liga: RecordState<League>) {
  const router = useRouter()
  const { save } = useSave()
  const { busy, running, change } = useChanges(liga)
  const league = () => liga.record!

  return {
    busy,
    running,
    unplaced: computed(() => (liga.record ? waitingIn(liga.record) : [])),
    /** Every place has its competitor. */
    isPopulated: computed(() => {
      const groups = liga.record?.groups ?? []
      // Each group must hold exactly its number: 3 of 3 and 2 of 3 is not complete. `every` is
      // true for an empty list, so a league without groups needs the check of the length.
      return groups.length > 0 && groups.every(group => group.players.length === group.players_in_group)
    }),

    strength: () => change('strength', () => league().action('strength'), 'Raspodijelili ste igrače po jačini', retry),
    random: () => change('random', () => league().action('random'), 'Raspodijelili ste igrače nasumično po grupama', retry),
    clear: () => change('clear', () => league().action('clear'), 'Igrači su maknuti', retry),
    /** Places everybody by the last cycle, into groups that are empty by then. */
    follow(way: 'inherit' | 'copy') {
      // One change covers both steps, so the user sees a single outcome. Clearing has to finish
      // first, or it could remove competitors who were just placed.
      const work = async () => {
        // Goes on even if clearing fails; only a failure of the next request makes the change
        // fail.
        await league().action('clear').catch(() => undefined)
        await league().action(way)
      }
      const done = way === 'inherit' ? 'Raspodijelili ste igrače prema rezultatima prošlog ciklusa' : 'igraiSuRasporeeniKaoNaPoetkuPrologCiklusa'
      return change(way, work, done, retry)
    },

    // `admit` gets the full list of the group, with the newcomer at the end. The spread builds a
    // new array and leaves the shown one alone.
    place: (group: LeagueGroup, team: Team) =>
      change('place', () => group.admit({ players: [...group.players, team] }), 'Uspješno ste dodali igrača', 'Došlo je do greške'),
    takeOut: (group: LeagueGroup, { id }: Team) => change('takeOut', () => group.dismiss({ id }, 'player'), 'Uspješno je uklonjen igrač'),

    // The new total is sent, not the difference: a league with three groups asks for 4, and one
    // whose groups aren't loaded for 1.
    addGroup: () => change(
      'addGroup',
      () => new League({ id: league().id, number_of_groups: (league().groups?.length ?? 0) + 1 }).save(),
      'Uspješno ste spremili promjene',
      'Došlo je do greške. Provjerite jeste li upisali sve potrebne podatke te pokušajte ponovno',
    ),
    async deleteGroup(group: LeagueGroup) {
      // Competitors must be taken out first; until then a press only shows this message. Including
      // the id gives each group's deletion its own name.
      if (group.players.length) toast.danger('Uklonite sve igrače iz grupe prije brisanja')
      else await change(`delete ${group.id}`, () => new LeagueGroup({ id: group.id }).delete(), 'Grupa je obrisana')
    },
    reorder: (groups: LeagueGroup[]) => change('reorder', () => league().orderGroups(groups), 'Redoslijed je spremljen', retry),

    add: (team: Team) => change('add', () => league().admit({ players: [team] }), 'Uspješno ste dodali igrače u ligu', 'Došlo je do greške'),
    remove: ({ id }: Team) => change('remove', () => league().dismiss({ id }, 'player'), 'Uspješno ste uklonili igrače iz lige', 'Došlo je do greške'),

    async start() {
      // Stops a second press, and a start during another change, before any toast appears.
      if (running.value) return
      toast.info('Aktiviranje lige može potrajati nešto više vremena. Pričekajte...', null, 5000)
      // `change` isn't involved here, so the operation is marked as running by hand, under its own
      // name.
      running.value = 'start'
      const isStarted = await save(() => new League({ id: league().id, status: '4' }).save())
      // Reset before the result is checked, so that a failed start is no longer marked as running
      // either.
      running.value = ''
      if (!isStarted) return
      toast.success('Liga je aktivirana')
      // The way back leads past the draw: it is over.
      await router.replace(localePath(leaguePath(league())))
    },
  }
}
