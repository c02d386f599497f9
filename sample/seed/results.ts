/*
 * Tops up the match results of certain members to fixed totals. New results go through
 * `addResult`, which parses a score text, fills in defaults and computes points; `addFriendly`
 * varies score and surface by a number. The loops start from the count so far, taken from
 * `playedBy` or `matchesBetween`, so results of competitions are part of the total. League results
 * must exist before `seedResults` runs, because it first turns one of them round.
 */
import { hoursFromNow, moment, onDay } from '../clock'
import { pointsFor } from '../ratings'
import { fiveSets, type Score } from '../score'
import { account, teams } from '../tables/accounts'
import { surfaces } from '../tables/clubs'
import { resultComments, results, type ResultRow } from '../tables/results'
import { memberIds, memberIdsOf, pair, pairIds, personId } from './accounts'
import { opponent } from './calendar'

/** Members with a certain number of matches. */
export const matchCount = { none: personId.basicOnly, forty: 26, hundredTwenty: 27, mostOfAll: 30 } as const

interface Played extends Partial<ResultRow> {
  sides: number[]
  /** Such as "7:6(7:4) 4:6 10:8". */
  score: string
  at: Date
}

/** Adds a result. It is confirmed by default; `verified_at: null` changes that. */
export function addResult({ score, at, sides, ...fields }: Played) {
  // "7:6(7:4)" becomes [7, 6, 7, 4]: the games, then the tie-break, which is stored as 0:0 when
  // absent.
  const sets = score.split(' ').map(set => set.match(/\d+/g)!.map(Number))
  // Confirmation comes two hours after the match but no later than now, so a recent match is not
  // confirmed in the future. `fields` come last and can replace any of these defaults.
  const row: Omit<ResultRow, 'id'> = {
    club_id: 1,
    sides,
    confirmed: [1, 1],
    sets: fiveSets(sets.map(([first, second]) => [first!, second!])),
    tie_break: fiveSets(sets.map(([, , first = 0, second = 0]) => [first, second])),
    points: 0,
    verified_at: moment(new Date(Math.min(at.getTime() + 7_200_000, Date.now()))),
    created_at: moment(at),
    confirmation_requested_at: moment(at),
    surface_id: 1,
    game_id: null,
    league_id: null,
    live: null,
    live_data: null,
    ...fields,
  }
  // Points depend on the completed row, so they are computed last; an unconfirmed result gets 0.
  return results.add({ ...row, points: row.verified_at ? pointsFor(row) : 0 })
}

/**
 * The first side wins each of these, which lets `swapSides` turn a win into a loss.
 */
const scores = ['6:4 6:3', '7:6(7:4) 6:4', '6:4 4:6 10:8', '6:2 6:1', '3:6 6:4 6:3', '6:4 7:5', '6:7(5:7) 7:6(9:7) 10:6', '6:0 6:4', '6:3 3:6 7:5']
/**
 * Turns the tie-break too: "7:6(7:4)" becomes "6:7(4:7)".
 */
const swapSides = (score: string) => score.replace(/(\d+):(\d+)/g, '$2:$1')

/** Adds a result of a friendly match. Score and surface depend only on the number. */
function addFriendly(sides: number[], n: number, at: Date, { won = n % 3 !== 0, ...fields }: Partial<ResultRow> & { won?: boolean } = {}) {
  const score = scores[n % scores.length]!
  const surface = n % 4 === 3 ? null : surfaces.rows[n % 5]!.id
  return addResult({ sides, score: won ? score : swapSides(score), at, surface_id: surface, ...fields })
}

/**
 * Finds matches through the players of each team, so doubles count as well.
 */
const playedBy = (userId: number) => results.where(({ sides }) => sides.some(id => teams.get(id)?.players.includes(userId)))

/**
 * `by` is the index of the side that has already confirmed.
 */
const unconfirmed = (by: 0 | 1): Partial<ResultRow> => ({ verified_at: null, confirmed: by ? [0, 1] : [1, 0] })

/**
 * Compares side ids, so matches the two play as part of a pair are not counted.
 */
const matchesBetween = (first: number, second: number) =>
  playedBy(first).filter(({ sides }) => sides.includes(first) && sides.includes(second)).length

/** Adds results until the account `member` has 45, including those of competitions. */
function seedMember() {
  const { member } = account
  const meet = (other: number, times: number, won: (i: number) => boolean) => {
    for (let i = matchesBetween(member, other); i < times; i++) {
      const sides = i % 2 ? [other, member] : [member, other]
      // `won` describes the first side, so the outcome is negated when `member` is second. With i
      // = 1 against `opponent.often`, false !== true gives true: the opponent wins.
      addFriendly(sides, i + other, onDay(-9 - 12 * i, 17 + (i % 3)), { won: won(i) !== Boolean(i % 2) })
    }
  }
  meet(opponent.often, 12, i => i % 5 !== 1)
  meet(opponent.fourTimes, 4, i => i !== 2)
  meet(opponent.once, 1, () => false)

  // Side 31 has confirmed and `member` has yet to; in the next two results it is the other way
  // round.
  addResult({ sides: [31, member], score: '6:4 3:6 10:7', at: hoursFromNow(-3), ...unconfirmed(0) })
  addResult({ sides: [member, 35], score: '7:6(7:3) 6:2', at: hoursFromNow(-5), surface_id: 6, ...unconfirmed(0) })
  addResult({ sides: [member, account.other], score: '6:2 6:3', at: onDay(-16, 19), surface_id: null, ...unconfirmed(0) })
  const discussed = addResult({ sides: [member, 36], score: '6:4 3:6 7:6(7:5) 4:6 6:3', at: onDay(-2, 18), surface_id: 1 })
  const comments = ['Kakav meč!', 'Pet setova na ovoj vrućini, svaka čast.', 'Hvala! Noge još uvijek bole.', 'Treći set je bio za kamere.', 'Uzvrat u petak?', 'Može, ali na tepihu.', 'Dolazim gledati.', 'I ja!']
  for (const [i, message] of comments.entries()) {
    resultComments.add({
      result_id: discussed.id,
      user_id: [37, 41, member, 38, 36, member, 41, 37][i]!,
      message,
      created_at: moment(new Date(onDay(-2, 20).getTime() + i * 420_000)),
    })
  }

  // Leaves out pairs that include `member`, who would otherwise stand on both sides.
  const pairs = pairIds.filter(id =>
    ![pair.member, pair.memberSecond, pair.withoutResults].includes(id) && !teams.need(id).players.includes(member))
  // By now `member` has at least 21 results (12 + 4 + 1 + 4), so `i - 18` is positive and the
  // dates lie in the past.
  for (let i = playedBy(member).length; i < 45; i++) {
    if (i % 3) addFriendly([i % 2 ? pair.member : pair.memberSecond, pairs[i % pairs.length]!], i, onDay(-4 - 6 * (i - 18), 19))
    else addFriendly([member, 38 + (i % 12)], i, onDay(-5 - 6 * (i - 18), 18))
  }
}

/** Members with many matches, against members without a special number of matches. */
function seedOthers() {
  const reserved: number[] = [matchCount.none, matchCount.forty, matchCount.hundredTwenty, personId.withoutName]
  // Members with a fixed total are no opponents here, or each such match would push their count
  // beyond it.
  const others = memberIds.filter(id => !reserved.includes(id) && id !== matchCount.mostOfAll)
  const fill = (id: number, total: number, days: number) => {
    for (let i = playedBy(id).length; i < total; i++) {
      addFriendly([id, others[(i * 7) % others.length]!], i, onDay(-3 - i * days, 9 + (i % 12)))
    }
  }
  fill(matchCount.forty, 40, 9)
  fill(matchCount.hundredTwenty, 120, 3)
  fill(matchCount.mostOfAll, 210, 2)
  // Member 0 meets member 6, 1 meets 7 and so on, so each of these clubs needs at least twelve
  // members.
  for (const clubId of [2, 3, 4, 5]) {
    const members = memberIdsOf(clubId)
    for (let i = 0; i < 6; i++) addFriendly([members[i]!, members[i + 6]!], i, onDay(-1 - 4 * i, 18), { club_id: clubId })
  }
}

/** Swaps the sides of one league result, so that their order differs from the match. */
function swapSidesOfOne() {
  const result = results.first(({ game_id, verified_at, sides }) =>
    game_id !== null && verified_at !== null && sides.includes(account.member))!
  const swap = ([first, second]: Score): Score => [second, first]
  // Sides, sets and tie-breaks turn together, so the winner stays the same.
  Object.assign(result, { sides: result.sides.toReversed(), sets: result.sets.map(swap), tie_break: result.tie_break.map(swap) })
}

export function seedResults() {
  swapSidesOfOne()
  seedMember()
  seedOthers()
}
