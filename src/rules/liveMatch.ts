import { setsWon, type SideIndex } from './result'

export type Pair = [number, number]

/** What an umpire's scoring says of a match. The back end keeps it as sent and hands it to everybody who watches. */
export interface LiveMatchState {
  /** Serves and rallies are entered one by one, not only who won the point. */
  isAdvanced: boolean
  /** User id of whoever began. */
  umpire: number | null
  /** The umpire's step: 0 who serves first, 1 the point or the serve, 2 how the rally ended. */
  activeTab: 0 | 1 | 2
  /** The last action, such as "winner1", while the umpire sees it marked. */
  actionType: string
  pause: boolean
  /** Who won the last game. */
  gemOver: SideIndex | null
  whoServing: SideIndex | null
  showComments: boolean
  /** Who served the first point of the last tie-break. */
  serverAfterTieBreak: SideIndex | null
  wonPoint: SideIndex | null
  /** 1: the first serve was a fault. */
  firstServe: 0 | 1
  firstPlayerPoints: number
  secondPlayerPoints: number
  /** Games in each set; the last one is being played. */
  sets: Pair[]
  isTieBreak: boolean
  /** Points of each set's tie-break, 0:0 where there was none. */
  tieBreak: Pair[]
}

const mostSets = 5

export const newMatch = (): LiveMatchState => ({
  isAdvanced: false,
  umpire: null,
  activeTab: 0,
  actionType: '',
  pause: false,
  gemOver: null,
  whoServing: null,
  showComments: true,
  serverAfterTieBreak: null,
  wonPoint: null,
  firstServe: 0,
  firstPlayerPoints: 0,
  secondPlayerPoints: 0,
  sets: [[0, 0]],
  isTieBreak: false,
  tieBreak: Array.from({ length: mostSets }, (): Pair => [0, 0]),
})

const opponent = (side: SideIndex): SideIndex => (side ? 0 : 1)
const isLevel = ([first, second]: Pair) => first === second
const isPlayed = ([first, second]: Pair) => first > 0 || second > 0
const oneMore = ([first, second]: Pair, side: SideIndex): Pair => (side ? [first, second + 1] : [first + 1, second])
const currentSet = ({ sets }: LiveMatchState) => sets.length - 1
const pointsOf = (state: LiveMatchState): Pair => [state.firstPlayerPoints, state.secondPlayerPoints]
const noPoints = { firstPlayerPoints: 0, secondPlayerPoints: 0 }
const withPair = (pairs: Pair[], place: number, pair: Pair) => pairs.map((old, i) => (i === place ? pair : old))
const withGame = (state: LiveMatchState, side: SideIndex) => withPair(state.sets, currentSet(state), oneMore(state.sets.at(-1)!, side))

/** A point or a game has been scored; before that a match may begin anew. */
export const isUnderWay = (state: LiveMatchState | null | undefined) =>
  Boolean(state && (isPlayed(pointsOf(state)) || isPlayed(state.sets?.[0] ?? [0, 0])))

/** The sets that a match already stands at when the umpire begins: as far as they were played. */
export function setsSoFar(entered: readonly Pair[]): Pair[] {
  const end = entered.findIndex(set => !isPlayed(set))
  const played = entered.slice(0, end < 0 ? undefined : end).map((set): Pair => [...set])
  return played.length ? played : [[0, 0]]
}

/** Four points and two ahead win the game, outside a tie-break. */
function awardGame(state: LiveMatchState): LiveMatchState {
  const points = pointsOf(state)
  const winner = ([0, 1] as const).find(side => points[side] > 3 && points[side] > points[opponent(side)] + 1)
  if (state.isTieBreak || winner === undefined) return state
  return { ...state, ...noPoints, gemOver: winner, sets: withGame(state, winner), whoServing: opponent(state.whoServing!) }
}

function point(state: LiveMatchState, side: SideIndex, actionType: string): LiveMatchState {
  const [firstPlayerPoints, secondPlayerPoints] = oneMore(pointsOf(state), side)
  const scored = { ...state, firstPlayerPoints, secondPlayerPoints, wonPoint: side, firstServe: 0 as const, actionType }
  if (!state.isTieBreak) return awardGame(scored)
  const tieBreak = withPair(state.tieBreak, currentSet(state), [firstPlayerPoints, secondPlayerPoints])
  const isServeOver = (firstPlayerPoints + secondPlayerPoints) % 2 === 1
  return { ...scored, tieBreak, whoServing: isServeOver ? opponent(state.whoServing!) : state.whoServing }
}

/** What an umpire enters. The side is the one that won the point, served, hit the winner or made the error. */
export const pointActions = {
  simplePoint: (state: LiveMatchState, side: SideIndex) => point(state, side, `simple${side}`),
  serveAce: (state: LiveMatchState, server: SideIndex) => point(state, server, 'ace'),
  serveFault: (state: LiveMatchState, server: SideIndex): LiveMatchState =>
    state.firstServe ? point(state, opponent(server), 'serveFault') : { ...state, firstServe: 1, actionType: 'serveFault' },
  winner: (state: LiveMatchState, side: SideIndex) => point(state, side, `winner${side}`),
  forcedError: (state: LiveMatchState, side: SideIndex) => point(state, opponent(side), `forcedError${side}`),
  unforcedError: (state: LiveMatchState, side: SideIndex) => point(state, opponent(side), `unforcedError${side}`),
}
export type PointAction = keyof typeof pointActions

/** What the umpire may decide now. All of it waits for the end of a game, but for the end of a tie-break. */
export function decisions(state: LiveMatchState) {
  const games = state.sets.at(-1)!
  const isBetweenGames = !state.isTieBreak && !isPlayed(pointsOf(state))
  return {
    finishMatch: isBetweenGames && (!isLevel(games) || !isPlayed(games)) && setsWon(state.sets, 0) !== setsWon(state.sets, 1),
    finishSet: isBetweenGames && !isLevel(games) && state.sets.length < mostSets,
    startTiebreak: isBetweenGames && isLevel(games),
    finishTiebreak: state.isTieBreak && !isLevel(state.tieBreak[currentSet(state)]!),
  }
}

/** By the usual count the set is over: six games and two ahead, or seven. */
export function isSetWon({ sets }: Pick<LiveMatchState, 'sets'>) {
  const [most, least] = sets.at(-1)!.toSorted((a, b) => b - a) as Pair
  return most > 6 || (most === 6 && least < 5)
}

export const finishSet = (state: LiveMatchState): LiveMatchState => ({ ...state, sets: [...state.sets, [0, 0]] })

export const startTiebreak = (state: LiveMatchState): LiveMatchState => ({ ...state, isTieBreak: true, serverAfterTieBreak: state.whoServing })

/** The set goes to whoever leads, and the next one opens. */
export function finishTiebreak(state: LiveMatchState): LiveMatchState {
  const [first, second] = state.tieBreak[currentSet(state)]!
  const sets = withGame(state, first > second ? 0 : 1)
  return {
    ...state,
    ...noPoints,
    isTieBreak: false,
    whoServing: opponent(state.serverAfterTieBreak!),
    sets: sets.length < mostSets ? [...sets, [0, 0]] : sets,
  }
}

export const cancelTieBreak = (state: LiveMatchState): LiveMatchState => ({
  ...state,
  ...noPoints,
  isTieBreak: false,
  tieBreak: withPair(state.tieBreak, currentSet(state), [0, 0]),
  whoServing: state.serverAfterTieBreak,
})

/** How a match goes on from a state that was kept: nothing is marked, and a rally that has ended is over. */
export const continued = (kept: LiveMatchState): LiveMatchState =>
  ({ ...kept, actionType: '', activeTab: kept.actionType && kept.activeTab ? 1 : kept.activeTab })

/**
 * How often the players have changed ends: after every odd game of a set, its last one included, and after every six
 * points of a tie-break. With a closed tie-break's last point they change for the set already.
 */
const changesOfEnds = ({ sets, tieBreak, isTieBreak }: LiveMatchState) => sets.reduce((changes, [first, second], set) => {
  const [one, other] = tieBreak[set]!
  const isOpen = isTieBreak && set === sets.length - 1
  const tieBreakPoints = Math.max(0, one + other - (isOpen ? 0 : 1))
  return changes + Math.ceil((first + second) / 2) + Math.floor(tieBreakPoints / 6)
}, 0)

/**
 * Whether the sides stand the other way round for the umpire, who sits still while they change ends, and whether the
 * server stands at the right. `isSwapped`: he himself turned them round.
 */
export function ends(state: LiveMatchState, isSwapped: boolean) {
  const isTurned = (changesOfEnds(state) % 2 === 1) !== isSwapped
  return { isTurned, isServerRight: (state.whoServing === 1) !== isTurned }
}

/** What the umpire calls: 0, 15, 30, 40 and the advantage, or the plain count of a tie-break. */
export function pointCall(state: LiveMatchState, side: SideIndex) {
  const points = pointsOf(state)
  if (state.isTieBreak) return String(points[side])
  if (points[side] > 3) return points[side] > points[opponent(side)] ? 'AD' : '40'
  return ['0', '15', '30', '40'][points[side]]!
}

/** A side's tie-break points of a set, where it had one. */
export function tieBreakPoints({ tieBreak }: Pick<LiveMatchState, 'tieBreak'>, set: number, side: SideIndex) {
  const points = tieBreak?.[set]
  return points && isPlayed(points) ? points[side] : undefined
}

/** Balls that the server still has: two before the first serve, one before the second. */
export const serveMarks = ({ whoServing, firstServe }: LiveMatchState, side: SideIndex) => (whoServing === side ? 2 - firstServe : 0)
