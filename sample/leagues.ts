import { moment } from './clock'
import { openThread, setThreadMembers } from './threads'
import { playerIdsOf } from './tables/accounts'
import { bookings } from './tables/bookings'
import { games, gamesOf } from './tables/games'
import { leagueGroups, leagues, type LeagueGroupRow, type LeagueRow } from './tables/leagues'
import { resultOf } from './tables/results'
import { standingsOf } from './standings'

export const leagueOf = (group: LeagueGroupRow) => leagues.need(group.league_id)
export const isElo = (league: LeagueRow) => league.classification === 'elo'

/** The groups of a league, in the order set by its administrators. */
export const groupsOf = (league: LeagueRow) =>
  leagueGroups.where(group => group.league_id === league.id).sort((a, b) => a.order - b.order || a.id - b.id)

export function addGroup(league: LeagueRow, fields: Partial<LeagueGroupRow> = {}) {
  const groups = groupsOf(league)
  const isTaken = (number: number) => groups.some(group => group.name === `Grupa ${number}`)
  let number = groups.length + 1
  while (isTaken(number)) number++
  const name = fields.name ?? `Grupa ${number}`
  return leagueGroups.add({
    league_id: league.id,
    order: (groups.at(-1)?.order ?? 0) + 1,
    name,
    players_in_group: league.players_in_groups,
    move_up: league.move_up,
    move_down: league.move_down,
    points: null,
    points_loser: null,
    points_match: null,
    competitors: [],
    first_competitors: [],
    frozen: {},
    uncounted: [],
    thread_id: openThread(`${league.name} — ${name}`, [], league.club_id).id,
    ...fields,
  })
}

/** Removes a group and its matches. Results stay. */
export function removeGroup(group: LeagueGroupRow) {
  for (const game of gamesOf(group.id)) games.remove(game.id)
  leagueGroups.remove(group.id)
}

/** Sets who takes part in the conversations of a league and of its groups: their players, and the league's administrators. */
export function updateThreads(league: LeagueRow) {
  setThreadMembers(league.thread_id, [...league.admins, ...playerIdsOf(league.competitors)])
  for (const group of groupsOf(league)) setThreadMembers(group.thread_id, [...league.admins, ...playerIdsOf(group.competitors)])
}

/** Adds the missing matches of a group: in every round, each competitor plays each other one. With `newcomers`, only adds their matches. */
function addMissingMatches(group: LeagueGroupRow, newcomers = group.competitors) {
  const existing = gamesOf(group.id)
  for (let round = 0; round < leagueOf(group).rounds_of_play; round++) {
    for (const [i, first] of group.competitors.entries()) {
      for (const second of group.competitors.slice(i + 1)) {
        if (!newcomers.includes(first) && !newcomers.includes(second)) continue
        if (existing.filter(({ sides }) => sides.includes(first) && sides.includes(second)).length > round) continue
        games.add({
          group_id: group.id,
          round_id: null,
          sides: round % 2 ? [second, first] : [first, second],
          is_surrendered: null,
          created_at: moment(),
        })
      }
    }
  }
}

const isBooked = (gameId: number) => bookings.rows.some(({ game_id, deleted_at }) => game_id === gameId && !deleted_at)

/** Adds or removes matches after a change of `rounds_of_play`. Matches that are played, surrendered or booked stay. */
export function adjustMatches(league: LeagueRow) {
  for (const group of groupsOf(league)) {
    addMissingMatches(group)
    for (const { id, sides, is_surrendered } of gamesOf(group.id).reverse()) {
      const meetings = gamesOf(group.id).filter(game => sides.every(side => game.sides.includes(side)))
      if (meetings.length > league.rounds_of_play && !is_surrendered && !resultOf(id) && !isBooked(id)) games.remove(id)
    }
  }
}

/** Creates the matches of all groups when a league starts. A restarted league keeps its matches. */
export function createMatches(league: LeagueRow) {
  if (isElo(league)) return
  for (const group of groupsOf(league)) {
    if (gamesOf(group.id).length) continue
    group.first_competitors = [...group.competitors]
    addMissingMatches(group)
  }
}

/** Adds competitors to a group. In a running league this also adds their matches. */
export function addToGroup(group: LeagueGroupRow, newcomers: number[]) {
  const league = leagueOf(group)
  group.competitors = [...group.competitors, ...newcomers]
  group.players_in_group = Math.max(group.players_in_group, group.competitors.length)
  if (league.status === '4' && !isElo(league)) addMissingMatches(group, newcomers)
  updateThreads(league)
}

/** Removes a competitor from a group, with their open matches. Played and surrendered ones stay. */
export function removeFromGroup(group: LeagueGroupRow, competitor: number) {
  group.competitors = group.competitors.filter(id => id !== competitor)
  delete group.frozen[competitor]
  for (const game of gamesOf(group.id)) {
    if (game.sides.includes(competitor) && !game.is_surrendered && !resultOf(game.id)) games.remove(game.id)
  }
  updateThreads(leagueOf(group))
}

/** Adds competitors to a league. In an Elo league they also join its only group. */
export function addCompetitors(league: LeagueRow, newcomers: number[]) {
  league.competitors = [...new Set([...league.competitors, ...newcomers])]
  const [group] = groupsOf(league)
  if (isElo(league) && group) addToGroup(group, newcomers.filter(id => !group.competitors.includes(id)))
  else updateThreads(league)
}

export function removeCompetitor(league: LeagueRow, competitor: number) {
  league.competitors = league.competitors.filter(id => id !== competitor)
  for (const group of groupsOf(league)) if (group.competitors.includes(competitor)) removeFromGroup(group, competitor)
  updateThreads(league)
}

/** Replaces the competitors of all groups. */
export function setGroups(league: LeagueRow, arrangement: number[][]) {
  for (const [i, group] of groupsOf(league).entries()) {
    group.competitors = (arrangement[i] ?? []).filter(id => league.competitors.includes(id))
    group.players_in_group = Math.max(group.players_in_group, group.competitors.length)
  }
  updateThreads(league)
}

/** Replaces the competitors of all groups, and sets the groups' sizes to match. */
export function setGroupsAndSizes(league: LeagueRow, arrangement: number[][]) {
  setGroups(league, arrangement)
  for (const group of groupsOf(league)) if (group.competitors.length) group.players_in_group = group.competitors.length
}

/** Fills the groups by strength, the strongest competitors in the first group. If entries are limited, the last to enter get no group. */
export function fillGroups(league: LeagueRow, strength: (competitor: number) => number) {
  const groups = groupsOf(league)
  const places = groups.reduce((sum, { players_in_group }) => sum + players_in_group, 0)
  const entered = league.competitors.slice(0, league.boarding_type ? places : undefined).sort((a, b) => strength(b) - strength(a))
  let next = 0
  setGroups(league, groups.map(({ players_in_group }) => {
    const start = next
    next += players_in_group
    return entered.slice(start, next)
  }))
}

/** The groups after a cycle: the best of each group move up, the last move down. */
export function groupsAfterMoves(parent: LeagueRow): number[][] {
  const groups = groupsOf(parent)
  const next = groups.map((): { down: number[]; stay: number[]; up: number[] } => ({ down: [], stay: [], up: [] }))
  for (const [i, group] of groups.entries()) {
    const standing = standingsOf(group).map(({ competitor }) => competitor)
    const up = i > 0 ? group.move_up : 0
    const down = i < groups.length - 1 ? Math.min(group.move_down, standing.length - up) : 0
    next[i - 1]?.up.push(...standing.slice(0, up))
    next[i]!.stay.push(...standing.slice(up, standing.length - down))
    next[i + 1]?.down.push(...standing.slice(standing.length - down))
  }
  return next.map(({ down, stay, up }) => [...down, ...stay, ...up])
}

/** The groups at the start of a cycle. Competitors who joined later are in the group that they joined. */
export function initialGroups(parent: LeagueRow): number[][] {
  const groups = groupsOf(parent)
  const first = groups.flatMap(group => group.first_competitors)
  return groups.map(group => [...group.first_competitors, ...group.competitors.filter(id => !first.includes(id))])
}

export const nextCycleOf = (league: LeagueRow) => leagues.first(({ parent_id }) => parent_id === league.id)

/**
 * Creates the next cycle: a league with the same settings and competitors, who move up and down. Returns the existing one
 * if there is one.
 */
export function createNextCycle(parent: LeagueRow): LeagueRow {
  const existing = nextCycleOf(parent)
  if (existing) return existing
  const { id: parent_id, ...settings } = parent
  const child = leagues.add({
    ...settings,
    parent_id,
    status: '1',
    start_date: null,
    finish_date: null,
    competitors: [...parent.competitors],
    admins: [...parent.admins],
    thread_id: openThread(parent.name, [], parent.club_id).id,
    created_at: moment(),
  })
  for (const { name, players_in_group, move_up, move_down, points, points_loser, points_match } of groupsOf(parent)) {
    addGroup(child, { name, players_in_group, move_up, move_down, points, points_loser, points_match })
  }
  if (isElo(child)) setGroups(child, [child.competitors])
  else setGroupsAndSizes(child, groupsAfterMoves(parent))
  return child
}
