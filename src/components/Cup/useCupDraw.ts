/*
 * Loads a tournament with its seeds and the matches of its first round, and changes who stands in
 * them. `find` feeds `useRecord`; the computed values read the held record, and `change` runs the
 * operations with a message for success and a handler for failure. Operations that call `cup()`
 * need a loaded record. Starting the tournament is the last step and leaves for its page.
 */
import { computed } from 'vue'
import { useRouter } from 'vue-router'
import { reasonOf } from '@/app/http'
import { toast } from '@/composables/toast'
import { useChanges } from '@/composables/useChanges'
import { useRecord } from '@/composables/useRecord'
import { Game } from '@/models/Game'
import type { Team } from '@/models/Team'
import { Tournament } from '@/models/Tournament'
import { TournamentRound } from '@/models/TournamentRound'
import { localePath } from '@/router/locale'

/**
 * Returns a handler for later failures: the text is fixed now, the error comes with the call.
 * `reasonOf` chooses between the two for the toast.
 */
const saying = (otherwise: string) => (error: unknown) => toast.danger(reasonOf(error, otherwise))
const retry = saying('Došlo je do greške, pokušajte ponovno')
const failed = saying('Došlo je do greške')

/** Brings the competitors of a tournament into its first round. */
export function useCupDraw(id: string) {
  const router = useRouter()
  // Shared by all calls of `find` in this composable, including the one that `find` makes itself,
  // so the import can't loop.
  let isImported = false

  async function find(): Promise<Tournament> {
    const cup = await Tournament.include('admins', 'players', 'rounds', 'league').find(id)
    if (cup.league_id && !cup.players?.length && !isImported) {
      // Asked once: an empty league brings nobody.
      isImported = true
      // Turns a rejection into `false`, so that a failed import still shows the tournament. Only
      // after a success does `find` begin again, to fetch the competitors that the import added.
      const comes = await cup.importFrom(cup.league?.id ?? cup.league_id).then(() => true, () => false)
      if (comes) return find()
    }
    const [first] = cup.rounds ?? []
    // Nothing here depends on the other request, so both run at once. A tournament without rounds
    // asks for its seeds only.
    const [round, seeds] = await Promise.all([first && TournamentRound.include('games').find(first.id), cup.findSeeds()])
    // The matches come with the separately fetched round and are hung on the round inside the
    // tournament, because `games` reads them from there.
    if (first) first.games = round?.games
    return Object.assign(cup, { seeds })
  }

  const state = useRecord(() => id, find)
  const { busy, running, change } = useChanges(state)
  const cup = () => state.record!
  const games = computed(() => state.record?.rounds?.[0]?.games)
  const seeds = computed(() => state.record?.seeds ?? [])
  // Competitors are compared by id, since those in the matches and those in `players` are
  // different objects. `unplaced` and `isPopulated` both rest on this set.
  const placed = computed(() => new Set(games.value?.flatMap(({ players }) => players.map(side => side.id))))

  return {
    state,
    busy,
    running,
    /** The matches of the first round, once they are made. */
    games,
    seeds,
    unplaced: computed(() => state.record?.players?.filter(team => !placed.value.has(team.id)) ?? []),
    isPopulated: computed(() => placed.value.size > 0),

    strength: () => change('strength', () => cup().action('strength'), 'Raspodijelili ste igrače po jačini', retry),
    random: () => change('random', () => cup().action('random'), 'Raspodijelili ste igrače nasumično po grupama', retry),
    seedsOrder: () => change('seed', () => cup().action('seed'), 'Raspodijelili ste igrače s nositeljima', retry),

    /** Makes the matches of all rounds for so many competitors. */
    submit: (number_of_players: number) => change(
      'size',
      () => new Tournament({ id: cup().id, number_of_players, createGames: true }).save(),
      'Uspješno ste spremili promjene',
      saying('Došlo je do greške. Provjerite jeste li upisali sve potrebne podatke te pokušajte ponovno'),
    ),
    generateGames: () => change('games', () => new Tournament({ id: cup().id, createGames: true }).save(), 'Ždrijeb je spreman', retry),

    addNewPlayerToTurnament(team: Team) {
      // A competitor who has already entered is ignored without a request or a message, and the
      // caller gets undefined.
      if (cup().players?.some(entered => entered.id === team.id)) return
      return change('add', () => cup().admit({ players: [team] }), 'Uspješno ste dodali igrače u kup', failed)
    },
    deletePlayerToTurnament: (team: Team) => change('remove', () => cup().dismiss({ id: team.id }, 'player'), 'Uspješno je uklonjen igrač', failed),

    updateSeedList: (team: Team) => change('addSeed', () => cup().admit({ players: [{ ...team, seed: seeds.value.length + 1 }] }), 'Uspješno ste dodali nositelja u kup', failed),
    removeSeed: (team: Team) => change('removeSeed', () => cup().admit({ players: [{ ...team, seed: null }] }), 'Uspješno ste uklonili nositelja iz kupa', failed),

    /** Puts somebody on the upper (0) or the lower (1) place of a match; alone he always has the upper one. */
    addNewPlayer(game: Game, place: 0 | 1, team: Team) {
      const sides: Pick<Team, 'id'>[] = [...game.players]
      // Overwrites the competitor at `place`, if there is one: [A] with C at 0 becomes [C], at 1
      // [A, C]. With no competitors yet, `splice` cuts a start of 1 down to 0, so C takes the
      // upper place. `seat` then gets the whole list, not just the newcomer.
      sides.splice(place, 1, team)
      return change('place', () => new Game({ id: game.id }).seat(sides), 'Uspješno ste dodali igrače u kup', failed)
    },
    deletePlayer: (game: Game, team: Pick<Team, 'id'>) => change('takeOut', () => new Game({ id: game.id }).unseat(team), 'Uspješno je uklonjen igrač', retry),

    async save() {
      // Leaves for the page of the tournament only if `change` reports success, so after a failure
      // the user stays with the draw and can try again.
      if (await change('start', () => new Tournament({ id: cup().id, status: '4' }).save(), 'Kup je aktiviran', retry)) await router.push(localePath(`/cup/${id}`))
    },
  }
}
