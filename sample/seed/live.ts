/*
 * Puts a few matches of club 1 into live scoring, plus one that ended a short while ago. It
 * collects matches without a result from a running league and a 16-player cup, drops those whose
 * players are already taken, and pairs what is left with prepared umpire states by position.
 * Leagues, tournaments and bookings must therefore be seeded before it, while results added later
 * could collide with its choice.
 */
import { hoursFromNow, moment } from '../clock'
import { fiveSets, type Score } from '../score'
import { account } from '../tables/accounts'
import { bookings } from '../tables/bookings'
import { games, type GameRow } from '../tables/games'
import { leagueGroups, leagues } from '../tables/leagues'
import { resultOf, results } from '../tables/results'
import { tournaments } from '../tables/tournaments'
import { roundsOf } from '../tournaments'

/** The umpire's state during a match. */
const umpireState = (umpire: number, sets: Score[], more: object = {}) => ({
  isAdvanced: false,
  umpire,
  activeTab: 1,
  actionType: '',
  pause: false,
  gemOver: 0,
  whoServing: 0,
  showComments: true,
  serverAfterTieBreak: null,
  wonPoint: 0,
  firstServe: 0,
  firstPlayerPoints: 0,
  secondPlayerPoints: 0,
  sets,
  isTieBreak: false,
  tieBreak: fiveSets([]),
  ...more,
})

/** Matches that are being scored live, and one that has just ended. */
export function seedLive() {
  const { admin, organiser, member } = account
  const league = leagues.first(({ club_id, status, classification, is_doubles }) => club_id === 1 && status === '4' && classification === 'pyramid' && !is_doubles)
  const groups = leagueGroups.where(({ league_id }) => league_id === league?.id).map(({ id }) => id)
  const cup = tournaments.first(({ status, number_of_players }) => status === '4' && number_of_players === 16)
  const rounds = cup ? roundsOf(cup).map(({ id }) => id) : []
  // Only cup matches are checked against this set; a league match may have a booking and still go
  // live.
  const booked = new Set(bookings.where(({ game_id }) => game_id !== null).map(({ game_id }) => game_id))
  // A cup match can still lack a side, so both must be known.
  const isOpen = (game: GameRow) => game.sides.length === 2 && !game.is_surrendered && !resultOf(game.id)
  const inCup = games.where(game => rounds.includes(game.round_id!) && !booked.has(game.id) && isOpen(game))
  const inLeague = games.where(game => groups.includes(game.group_id!) && isOpen(game)).reverse()
  // The member counts as busy from the start, so none of their matches is chosen.
  const busy = new Set<number>([member])
  // The filter fills `busy` as it goes, so an earlier match wins and no id appears in two chosen
  // matches. One league match comes first, then the cup, then the remaining league matches.
  const open = [...inLeague.slice(0, 1), ...inCup, ...inLeague.slice(1)].filter(({ sides }) => {
    const isFree = sides.every(id => !busy.has(id))
    if (isFree) for (const id of sides) busy.add(id)
    return isFree
  })
  // The last state must stay the finished match, because the loop below recognises it by its
  // position.
  const states = [
    umpireState(admin, [[6, 4], [3, 2]], { firstPlayerPoints: 3, secondPlayerPoints: 1 }),
    umpireState(organiser, [[2, 1]], { isAdvanced: true, firstServe: 1, secondPlayerPoints: 2 }),
    umpireState(admin, [[4, 6], [1, 0]], { pause: true, showComments: false }),
    umpireState(organiser, [[3, 6], [6, 6]], {
      isTieBreak: true,
      serverAfterTieBreak: 0,
      firstPlayerPoints: 5,
      secondPlayerPoints: 4,
      tieBreak: fiveSets([[0, 0], [5, 4]]),
    }),
    umpireState(admin, [[7, 6], [6, 3]], { tieBreak: fiveSets([[7, 5]]) }),
  ]
  for (const [i, live_data] of states.entries()) {
    const game = open[i]
    // With fewer open matches than states the rest is dropped, the finished one first.
    if (!game) return
    const isOver = i === states.length - 1
    // A running match keeps its score only in `live_data`; the finished one also has it in `sets`
    // and `tie_break`.
    results.add({
      club_id: 1,
      sides: game.sides,
      confirmed: [0, 0],
      sets: fiveSets(isOver ? live_data.sets : []),
      tie_break: fiveSets(isOver ? live_data.tieBreak : []),
      points: 0,
      verified_at: null,
      created_at: moment(hoursFromNow(isOver ? -2 : -1)),
      confirmation_requested_at: moment(),
      surface_id: 1,
      game_id: game.id,
      league_id: null,
      live: isOver ? 0 : 1,
      live_data,
    })
  }
}
