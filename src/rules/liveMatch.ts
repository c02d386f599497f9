import { setsWon, type SideIndex } from './result'

export type Pair = [number, number]

/** The state of a match that an umpire scores live. The back end stores it unchanged and sends it to all viewers. */
export interface LiveMatchState {
  /** True: the umpire enters serves and rallies. False: only the winner of each point. */
  isAdvanced: boolean
  /** User id of the umpire who started the scoring. */
  umpire: number | null
  /** The umpire's current step. 0: choose the first server; 1: enter the point or the serve; 2: enter how the rally ended. */
  activeTab: 0 | 1 | 2
  /** The last action, such as "winner1", while it is highlighted for the umpire. */
  actionType: string
  pause: boolean
  /** The winner of the last game. */
  gemOver: SideIndex | null
  whoServing: SideIndex | null
  showComments: boolean
  /** The side that served first in the last tie-break. */
  serverAfterTieBreak: SideIndex | null
  wonPoint: SideIndex | null
  /** 1: the first serve was a fault. */
  firstServe: 0 | 1
  firstPlayerPoints: number
  secondPlayerPoints: number
  /** Games in each set. The last set is the current one. */
  sets: Pair[]
  isTieBreak: boolean
  /** Points in each set's tie-break; [0, 0]: no tie-break. */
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
const withPair = (pairs: Pair[], index: number, pair: Pair) => pairs.map((old, i) => (i === index ? pair : old))
const withGame = (state: LiveMatchState, side: SideIndex) => withPair(state.sets, currentSet(state), oneMore(state.sets.at(-1)!, side))

/** Whether a point or a game has been scored. Until then the match can be started again. */
export const hasScore = (state: LiveMatchState | null | undefined) =>
  Boolean(state && (isPlayed(pointsOf(state)) || isPlayed(state.sets?.[0] ?? [0, 0])))

/** The sets played before the live scoring starts, from the score that the umpire entered. */
export function setsSoFar(entered: readonly Pair[]): Pair[] {
  const end = entered.findIndex(set => !isPlayed(set))
  const played = entered.slice(0, end < 0 ? undefined : end).map((set): Pair => [...set])
  return played.length ? played : [[0, 0]]
}

/** Ends the game if a side has at least four points and leads by two. Does nothing during a tie-break. */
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

/** The umpire's actions. `side` is the side that won the point, served, hit the winner or made the error. */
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

/** The decisions that the umpire can make now. Except for `finishTiebreak`, they are only possible between two games. */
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

/** Whether the current set is won by the usual rules: six games with a lead of two, or seven games. */
export function isSetWon({ sets }: Pick<LiveMatchState, 'sets'>) {
  const [most, least] = [...sets.at(-1)!].sort((a, b) => b - a) as Pair
  return most > 6 || (most === 6 && least < 5)
}

export const finishSet = (state: LiveMatchState): LiveMatchState => ({ ...state, sets: [...state.sets, [0, 0]] })

export const startTiebreak = (state: LiveMatchState): LiveMatchState => ({
  ...state,
  isTieBreak: true,
  serverAfterTieBreak: state.whoServing,
})

/** Gives the set to the side that leads in the tie-break, and starts the next set. */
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

/** The state in which a saved match continues: no action is highlighted, and after a finished rally the next point can be entered. */
export const resumed = (saved: LiveMatchState): LiveMatchState =>
  ({ ...saved, actionType: '', activeTab: saved.actionType && saved.activeTab ? 1 : saved.activeTab })

/**
 * The number of times that the players have changed ends: after every odd game of a set, including the last one, and
 * after every six points of a tie-break. The last point of a finished tie-break doesn't count, because the players
 * change ends after the set anyway.
 */
const changesOfEnds = ({ sets, tieBreak, isTieBreak }: LiveMatchState) => sets.reduce((changes, [first, second], set) => {
  const [one, other] = tieBreak[set]!
  const isOpen = isTieBreak && set === sets.length - 1
  const tieBreakPoints = Math.max(0, one + other - (isOpen ? 0 : 1))
  return changes + Math.ceil((first + second) / 2) + Math.floor(tieBreakPoints / 6)
}, 0)

/**
 * The two ends of the court as the umpire sees them. `isTurned`: the first side is on the right. `isServerRight`: the
 * server is on the right. `isSwapped`: the umpire has swapped the sides by hand.
 */
export function courtEnds(state: LiveMatchState, isSwapped: boolean) {
  const isTurned = (changesOfEnds(state) % 2 === 1) !== isSwapped
  return { isTurned, isServerRight: (state.whoServing === 1) !== isTurned }
}

/** A side's points as the umpire calls them: 0, 15, 30, 40 or AD; in a tie-break, the number of points. */
export function pointCall(state: LiveMatchState, side: SideIndex) {
  const points = pointsOf(state)
  if (state.isTieBreak) return String(points[side])
  if (points[side] > 3) return points[side] > points[opponent(side)] ? 'AD' : '40'
  return ['0', '15', '30', '40'][points[side]]!
}

/** A side's points in a set's tie-break; undefined: no tie-break. */
export function tieBreakPoints({ tieBreak }: Pick<LiveMatchState, 'tieBreak'>, set: number, side: SideIndex) {
  const points = tieBreak?.[set]
  return points && isPlayed(points) ? points[side] : undefined
}

/** The number of serves that the side has left: two before the first serve, one before the second. 0 for the receiver. */
export const serveMarks = ({ whoServing, firstServe }: LiveMatchState, side: SideIndex) => (whoServing === side ? 2 - firstServe : 0)
