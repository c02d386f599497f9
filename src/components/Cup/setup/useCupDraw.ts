/*
 * Loads one tournament with the matches of its first round and its seeds, and offers the
 * operations that lead from the number of competitors to the start. `find` builds the record that
 * `useRecord` holds, and the computed values derive from it, so they are empty or undefined until
 * there is one. Operations run through `change`, which gets a name, the work and the messages; the
 * three draws ask through `confirmDraw` first. Some operations read the record through `cup()` and
 * so need a loaded one.
 */
import { computed } from 'vue'
import { confirmDraw } from '@/components/Competition/confirmDraw'
import { showInputError, showErrorOr } from '@/composables/showError'
import { useChanges } from '@/composables/useChanges'
import { changeStored } from '@/composables/useDraft'
import { useRecord } from '@/composables/useRecord'
import { Game } from '@/models/Game'
import type { Team } from '@/models/Team'
import { Tournament } from '@/models/Tournament'
import { TournamentRound } from '@/models/TournamentRound'
import { winnerIn } from '@/rules/tournament'

const showErrorOrRetry = showErrorOr('Došlo je do greške, pokušajte ponovno')
const failed = showErrorOr('Došlo je do greške')

/** Assigns the competitors of a tournament to its first round. */
export function useCupDraw(id: string) {
  // Lives outside `find`, so that its call of itself and later loads see it. As it is set before
  // the request, a failed import isn't repeated either.
  let isImported = false

  async function find(): Promise<Tournament> {
    const cup = await Tournament.include('admins', 'players', 'rounds', 'league').find(id)
    if (cup.league_id && !cup.players?.length && !isImported) {
      // Imports only once: an empty league adds no competitors.
      isImported = true
      // Both outcomes become a boolean, so a failed import doesn't reject `find`: the tournament
      // then loads without competitors. After a success everything is fetched again, because
      // `cup.players` dates from before the import.
      const hasWorked = await cup.importFrom(cup.league?.id ?? cup.league_id).then(() => true, () => false)
      if (hasWorked) return find()
    }
    const [first] = cup.rounds ?? []
    // The two requests run side by side. Without a first round, `first` is undefined and passes
    // through `Promise.all` as it is, so only the seeds are requested.
    const [round, seeds] = await Promise.all([first && TournamentRound.include('games').find(first.id), cup.findSeeds()])
    if (first) first.games = round?.games
    // Extends the model instance instead of copying it into a plain object, which would lose
    // methods such as `action` and `admit` that the operations call.
    return Object.assign(cup, { seeds })
  }

  const state = useRecord(() => id, find)
  const { busy, running, change } = useChanges(state)
  const cup = () => state.record!
  const games = computed(() => state.record?.rounds?.[0]?.games)
  const seeds = computed(() => state.record?.seeds ?? [])
  // The ids of the competitors who stand in a match of the first round: matches with 7 and 9, and
  // with 4 alone, give {7, 9, 4}. Without matches the set is empty.
  const placed = computed(() => new Set(games.value?.flatMap(({ players }) => players.map(side => side.id))))

  async function draw(action: 'strength' | 'random' | 'seed', done: string) {
    // A refused confirmation ends here, before any request. `confirmDraw` learns whether somebody
    // is already placed.
    if (await confirmDraw(placed.value.size > 0)) await change(action, () => cup().action(action), { done, failed: showErrorOrRetry })
  }

  return {
    state,
    busy,
    running,
    /** The matches of the first round. Undefined until they are created. */
    games,
    seeds,
    unplaced: computed(() => state.record?.players?.filter(team => !placed.value.has(team.id)) ?? []),
    isPopulated: computed(() => placed.value.size > 0),
    /** No match of the first round is decided. Another draw would delete decided matches. */
    isUndecided: computed(() => !games.value?.some(game => game.result || winnerIn(game))),

    strength: () => draw('strength', 'Raspodijelili ste igrače po jačini'),
    random: () => draw('random', 'Raspodijelili ste igrače nasumično po grupama'),
    seedsOrder: () => draw('seed', 'Raspodijelili ste igrače s nositeljima'),

    /** Sets the number of competitors, and creates the matches of all rounds. */
    submit: (number_of_players: number) => change('size', () => changeStored(() => Tournament.find(id), { number_of_players, createGames: true }), {
      done: 'Uspješno ste spremili promjene',
      failed: showInputError,
    }),
    generateGames: () => change('games', () => new Tournament({ id: cup().id, createGames: true }).save(), { done: 'Ždrijeb je spreman', failed: showErrorOrRetry }),

    addNewPlayerToTurnament: (team: Team) => change('add', () => cup().admit({ players: [team] }), { done: 'Uspješno ste dodali igrače u kup', failed }),
    deletePlayerToTurnament: (team: Team) => change('remove', () => cup().dismiss({ id: team.id }, 'player'), { done: 'Uspješno je uklonjen igrač', failed }),

    // The new seed follows the last in the list: after 1, 2 and 5 comes 6, and an empty list gives
    // 1. This relies on `findSeeds` returning the seeds in ascending order.
    updateSeedList: (team: Team) => change('addSeed', () => cup().admit({ players: [{ ...team, seed: (seeds.value.at(-1)?.pivot.seed ?? 0) + 1 }] }), { done: 'Uspješno ste dodali nositelja u kup', failed }),
    removeSeed: (team: Team) => change('removeSeed', () => cup().admit({ players: [{ ...team, seed: null }] }), { done: 'Uspješno ste uklonili nositelja iz kupa', failed }),

    /** Puts a competitor on the upper (0) or lower (1) place of a match. A single competitor always gets the upper one. */
    addNewPlayer(game: Game, index: 0 | 1, team: Team) {
      const sides: Pick<Team, 'id'>[] = [...game.players]
      // Replaces whoever stands at `index`: [A, B] with C at 1 becomes [A, C]. In an empty match
      // `splice` limits 1 to the length 0, so C comes first. It works on a copy, so the loaded
      // match stays as it is if saving fails.
      sides.splice(index, 1, team)
      return change('place', () => new Game({ id: game.id }).seat(sides), { done: 'Uspješno ste dodali igrače u kup', failed })
    },
    deletePlayer: (game: Game, team: Pick<Team, 'id'>) => change('takeOut', () => new Game({ id: game.id }).unseat(team), { done: 'Uspješno je uklonjen igrač', failed: showErrorOrRetry }),

    save: () => change('start', () => changeStored(() => Tournament.find(id), { status: '4' }), { done: 'Kup je aktiviran', failed: showErrorOrRetry, next: `/cup/${id}` }),
  }
}
