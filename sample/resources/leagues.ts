/*
 * Runs leagues and their groups: records, rights, registration, the draw, the start and the next
 * cycle. A league's status steers nearly everything: '3' is registration, '4' a running league,
 * '5' a finished one, and the draw is possible before '4'. Competitors are team ids, also in
 * singles, while admins are user ids, so rights of players are looked up through their teams.
 * While loading, the module registers how group matches and league documents are managed, and the
 * modules for games and documents then call back into it.
 */
import { moment } from '../clock'
import {
  anyOf, bit, byDistance, contains, fail, failOnErrors, flag, idsOf, number, numberOrNull, oneOf, onlyIf,
  resource, routes, show, showAll, text, textOrNull,
  type Body, type Call, type Field, type FieldErrors, type Resource,
} from '../engine'
import {
  addCompetitors, addGroup, addToGroup, adjustMatches, createMatches, createNextCycle, fillGroups, groupsAfterMoves,
  groupsOf, initialGroups, isElo, leagueOf, nextCycleOf, removeCompetitor, removeFromGroup, removeGroup, setGroups,
  setGroupsAndSizes, updateThreads,
} from '../leagues'
import { registerCompetition } from '../matches'
import { notify } from '../notify'
import { person } from '../people'
import { standingsOf } from '../standings'
import { openThread } from '../threads'
import { displayName, teams } from '../tables/accounts'
import { clubs } from '../tables/clubs'
import { gamesOf } from '../tables/games'
import { leagueGroups, leagues, plainLeague, type LeagueGroupRow, type LeagueRow } from '../tables/leagues'
import { resultOf } from '../tables/results'
import { documentsOf, registerDocumentManagers } from './documents'
import { gameResource } from './games'
import { teamResource } from './teams'

/**
 * Either being named as an admin of the league or being an administrator of its club is enough.
 */
const manages = (league: LeagueRow, call: Call) => league.admins.some(id => call.isMe(id)) || call.isAdministrator(league.club_id)
const managesGroup = (group: LeagueGroupRow, call: Call) => manages(leagueOf(group), call)
/**
 * True for finished leagues too: what is barred once a league has started stays barred after its
 * end.
 */
const isStarted = ({ status }: LeagueRow) => status === '4' || status === '5'
const playsIn = (userId: number) => (league: LeagueRow) => league.competitors.some(id => teams.get(id)?.players.includes(userId))
/**
 * A competitor is the caller's own if the caller is one of the team's players, so either partner
 * can act for a pair. An unknown team gives false.
 */
const isOwn = (competitor: number, call: Call) => teams.get(competitor)?.players.some(id => call.isMe(id)) ?? false

registerCompetition('group', {
  type: 'App\\Models\\League\\Group',
  isDoubles: game => leagueOf(leagueGroups.need(game.group_id!)).is_doubles,
  manages: (game, call) => managesGroup(leagueGroups.need(game.group_id!), call),
  reference: game => ({ league_id: leagueGroups.need(game.group_id!).league_id }),
  // Existing results can still be corrected after the league has ended.
  check(game) {
    // This runs before sides or surrender codes change. In a finished league, a match without a
    // result is refused.
    const hasEnded = leagueOf(leagueGroups.need(game.group_id!)).status === '5'
    if (hasEnded && !resultOf(game.id)) fail(409, 'ligaJeZavrena')
  },
})

registerDocumentManagers('league_id', (id, call) => manages(leagues.need(id), call))

const thread = ({ thread_id }: { thread_id: number | null }) => (thread_id ? { id: thread_id } : null)
const showTeam = (id: number, call: Call) => show(teamResource, teams.need(id), call)

const groupResource: Resource<LeagueGroupRow> = resource<LeagueGroupRow>({
  paths: ['league_group'],
  table: leagueGroups,
  everyClub: true,
  // Players appear in the order of the standings. Their score is null until the league has
  // started, and uncounted competitors are listed but have no entry in stats.
  show(group, call) {
    const { id, name, players_in_group, move_up, move_down, points, points_loser, points_match, frozen, uncounted } = group
    const standings = standingsOf(group)
    return {
      id, name, players_in_group, move_up, move_down, points, points_loser, points_match,
      players: standings.map(({ competitor, score }) => ({
        ...showTeam(competitor, call),
        pivot: { score: isStarted(leagueOf(group)) ? score : null, freeze: frozen[competitor]?.since ?? null },
      })),
      stats: Object.fromEntries(standings
        .filter(({ competitor }) => !uncounted.includes(competitor))
        .map(({ competitor, matches, sets, points }) => [competitor, { matches: { total: matches }, sets, points }])),
    }
  },
  include: { games: (group, call) => showAll(gameResource, gamesOf(group.id), call), thread },
  may: { update: managesGroup, delete: managesGroup },
  fields: {
    name: text,
    players_in_group: number,
    move_up: number,
    move_down: number,
    points: numberOrNull,
    points_loser: numberOrNull,
    points_match: numberOrNull,
  },
  required: ['name'],
  // The upper limit is tested on the value sent, so an older, larger group can still be edited
  // otherwise. The lower limit is tested on the group itself.
  check(group, { body }): FieldErrors {
    // A group that already holds more than 20 may keep its size: with 23 competitors the limit is
    // 23.
    const most = Math.max(20, group.competitors.length)
    if (Number(body.players_in_group) > most) return { players_in_group: [{ hr: `Najviše ${most} mjesta.`, en: `At most ${most} places.` }] }
    return group.players_in_group < group.competitors.length ? { players_in_group: [{ hr: 'U grupi je više igrača nego mjesta.', en: 'The group has more players than places.' }] } : {}
  },
  delete(group) {
    // Groups have to be emptied first, so that deleting one can't take players' places away
    // unnoticed.
    if (group.competitors.length) fail(422, 'Uklonite sve igrače iz grupe prije brisanja')
    removeGroup(group)
  },
})

const statuses = oneOf('0', '1', '2', '3', '4', '5')

/** A date ("YYYY-MM-DD") or a time, stored as sent. */
const dateOrMoment: Field<string | null> = (body, key, stored) => {
  // Text that can't be read as a date gives null. An undefined value passes through unchanged.
  const value = textOrNull(body, key, stored)
  return value && Number.isNaN(Date.parse(value)) ? null : value
}

function check(league: LeagueRow, call: Call): FieldErrors {
  const groups = Number(call.body.number_of_groups)
  // Counts up to the last group with players, since groups are removed from the end. With 4, 0, 2
  // and 0 players this is 3: a count of 2 is refused, a count of 3 is accepted. A new league has
  // no id and no groups yet.
  const inUse = league.id ? groupsOf(league).findLastIndex(group => group.competitors.length) + 1 : 0
  const message = { hr: 'U grupama koje bi nestale još ima igrača.', en: 'There are still players in the groups that would go.' }
  return 'number_of_groups' in call.body && groups < inUse ? { number_of_groups: [message] } : {}
}

/** Adds or removes empty groups until the league has this number. */
function adjustGroupCount(league: LeagueRow, count: number) {
  // Groups are counted anew on each pass, and surplus ones go from the end. That these are empty
  // is ensured by check, which has to run before.
  while (groupsOf(league).length < count) addGroup(league)
  groupsOf(league).slice(count).forEach(removeGroup)
}

const leagueResource: Resource<LeagueRow> = resource<LeagueRow>({
  paths: ['league'],
  table: leagues,
  everyClub: true,
  // Fields set to undefined are dropped from the JSON. Their contents can be requested as includes
  // instead.
  show: league => ({
    ...league,
    competitors: undefined,
    admins: undefined,
    thread_id: undefined,
    parent_id: undefined,
    number_of_groups: groupsOf(league).length,
  }),
  include: {
    players(league, call) {
      // Scores are worked out for elo leagues. In other leagues each competitor gets 0 here, and
      // the group records hold the scores.
      const standings = isElo(league) ? groupsOf(league).flatMap(standingsOf) : []
      // The rank is the place in the league's own list of competitors, counted from 1, and doesn't
      // follow the score.
      return league.competitors.map((id, i) => ({
        ...showTeam(id, call),
        pivot: {
          league_id: league.id,
          user_id: id,
          admin: league.admins.includes(id) ? 1 : 0,
          player: 1,
          rank: i + 1,
          score: standings.find(({ competitor }) => competitor === id)?.score ?? 0,
        },
      }))
    },
    admins: league => league.admins.map(person),
    groups: (league, call) => showAll(groupResource, groupsOf(league), call),
    thread,
    // A parent that has since been deleted gives null.
    parent: ({ parent_id }, call) => (parent_id && leagues.get(parent_id) ? show(leagueResource, leagues.need(parent_id), call) : null),
    child(league, call) {
      const child = nextCycleOf(league)
      return child ? show(leagueResource, child, call) : null
    },
    documents: league => documentsOf({ league_id: league.id }),
    club: ({ club_id }) => {
      const { id, name, city } = clubs.need(club_id)
      return { id, name, city }
    },
  },
  // Sets what a list can contain before the filters narrow it. A search by player covers all
  // leagues, a club's list adds hidden leagues that the caller manages, and any other list holds
  // those shown on the portal.
  rows(call) {
    if (call.filters.player) return leagues.rows
    if (call.filters.club) return leagues.where(league => league.show_in_club || manages(league, call))
    return leagues.where(league => league.show_on_velmora)
  },
  filter: {
    status: anyOf(league => league.status),
    name: contains(league => league.name),
    // Besides those who play, admins find their league here during the statuses before
    // registration. From '3' on, they have to play in it to find it by this filter.
    player: value => {
      const user = Number(value)
      return league => playsIn(user)(league) || (league.admins.includes(user) && ['0', '1', '2'].includes(league.status))
    },
    show_on_velmora: onlyIf((league, call) => league.show_on_velmora && league.club_id !== call.clubId),
  },
  sort: { distance: byDistance(({ club_id }) => clubs.get(club_id)) },

  may: {
    // Members who aren't administrators can create private leagues, provided that their club shows
    // competitions.
    create: (league, call) => call.isAdministrator(league.club_id) || (league.type === 'private' && call.isMember(league.club_id) && clubs.need(league.club_id).show_competitions),
    update: manages,
    delete: manages,
  },
  fields: {
    name: text,
    classification: oneOf('pyramid', 'elo'),
    type: oneOf('private', 'open'),
    is_doubles: flag,
    status: statuses,
    players_in_groups: number,
    // Ignores an empty field: a running league would immediately lose its matches.
    rounds_of_play: (body, key) => (Number(body[key]) >= 1 ? Number(body[key]) : undefined),
    playing_sets: numberOrNull,
    game_in_set: numberOrNull,
    last_set: text,
    move_up: number,
    move_down: number,
    points: numberOrNull,
    points_loser: numberOrNull,
    points_set_winner: number,
    points_match: numberOrNull,
    groups_custom_points: bit,
    freeze: bit,
    show_tournament: bit,
    show_on_velmora: flag,
    show_in_club: flag,
    description: text,
    start_date: dateOrMoment,
    finish_onboarding: dateOrMoment,
    finish_date: dateOrMoment,
    boarding_type: oneOf(null, 0, 1),
  },
  required: ['name', 'playing_sets', 'game_in_set', 'last_set', 'points'],
  // Whoever creates the league becomes its first admin and can manage it without being an
  // administrator of the club.
  defaults: call => ({ ...plainLeague(), club_id: call.clubId, name: '', admins: [call.me.id] }),
  check,
  create(save, call) {
    const league = save()
    // The thread opens without people. updateThreads runs at the end, when the groups exist as
    // well.
    league.thread_id = openThread(league.name, [], league.club_id).id
    const list = Array.isArray(call.body.groupList) ? (call.body.groupList as Body[]) : []
    // The limit of 30 groups is the same as in update. An entry without a name leaves the name to
    // addGroup.
    for (const { name } of list.slice(0, 30)) addGroup(league, name ? { name: String(name) } : {})
    updateThreads(league)
    return league
  },
  update(league, save, call) {
    // These values have to be read before save, which changes this same row. The steps below
    // compare old with new.
    const { status: before, rounds_of_play } = league
    // A finished league can be reopened until a next cycle exists; otherwise two cycles would run
    // side by side.
    if (before === '5' && String(call.body.status) === '4' && nextCycleOf(league)) fail(409, { hr: 'Ova se liga nastavlja u novom ciklusu.', en: 'This league goes on in its next cycle.' })
    // Once started, a league can move only between '4' and '5', so its groups can't be drawn
    // again.
    if (isStarted(league) && 'status' in call.body && !['4', '5'].includes(String(call.body.status))) fail(409, 'Liga je počela')
    save()
    if ('number_of_groups' in call.body) adjustGroupCount(league, Math.min(Math.max(Number(call.body.number_of_groups) || 0, 0), 30))
    // Applies when the league was running before and still is. A league that starts in this
    // request gets its matches below.
    if (before === '4' && league.status === '4' && !isElo(league) && league.rounds_of_play !== rounds_of_play) adjustMatches(league)
    // Only the step from an earlier status into '4' goes on. Reopening a finished league must not
    // create its matches a second time or announce the start again.
    if (league.status !== '4' || before === '4' || before === '5') return
    createMatches(league)
    notifyPlayers('LeagueStart', league, league.competitors.flatMap(id => teams.get(id)?.players ?? []), call)
  },
  delete(league, remove) {
    // The groups go while the league is still there, so that none is left without its league.
    groupsOf(league).forEach(removeGroup)
    remove()
  },
  actions: {
    strength: beforeStart(league => fillGroups(league, id => teams.need(id).club_ratings[league.club_id] ?? teams.need(id).rating)),
    random: beforeStart(league => {
      // Draws one number for each competitor beforehand. fillGroups may then ask for it repeatedly
      // and gets the same answer.
      const lots = new Map(league.competitors.map(id => [id, Math.random()]))
      fillGroups(league, id => lots.get(id)!)
    }),
    inherit: beforeStart(league => setGroupsAndSizes(league, groupsAfterMoves(parentOf(league)))),
    copy: beforeStart(league => setGroupsAndSizes(league, initialGroups(parentOf(league)))),
    clear: beforeStart(league => setGroups(league, [])),
    start_new(league, call) {
      if (!manages(league, call)) fail(403, 'nematePravoNaOvuRadnju')
      if (league.status !== '5') fail(409, { hr: 'Liga nije završena.', en: 'This league is not finished.' })
      return [show(leagueResource, createNextCycle(league), call)]
    },
  },
})

/**
 * Used by actions defined above, which is possible because they call it at request time, long
 * after this line has run.
 */
const parentOf = (league: LeagueRow) => leagues.get(league.parent_id) ?? fail(422, { hr: 'Prethodni ciklus više ne postoji.', en: 'The previous cycle is gone.' })

/**
 * Wraps an action in the tests for rights and status. It has to stay a function declaration:
 * leagueResource calls it while being built, before execution gets here.
 */
function beforeStart(work: (league: LeagueRow) => void) {
  return (league: LeagueRow, call: Call) => {
    if (!manages(league, call)) fail(403, 'nematePravoNaOvuRadnju')
    if (isStarted(league)) fail(422, 'Liga je počela')
    work(league)
  }
}

/**
 * An elo league with id 12 has the path "/liga/elo/12", and other leagues have "/liga/12".
 */
const pathOf = (league: LeagueRow) => `/liga/${isElo(league) ? 'elo/' : ''}${league.id}`

function notifyPlayers(name: 'LeagueStart' | 'NewPlayerInLeague', league: LeagueRow, userIds: number[], call: Call) {
  // The message about a new player names the caller, even if a partner was entered along with
  // them.
  const player = displayName(call.me)
  notify(name, userIds, {
    message: name === 'LeagueStart'
      ? { hr: `Počela je liga ${league.name}`, en: `The league ${league.name} has begun` }
      : { hr: `${player}: prijava u ligu ${league.name}`, en: `${player} has joined the league ${league.name}` },
    link: `${pathOf(league)}${league.status === '3' ? '/open-onboarding' : ''}`,
    from: call.me.id,
  })
}

/**
 * Whether the caller may add these competitors. Players can enter during registration, and also register their interest in
 * a running league.
 */
function mayEnter(league: LeagueRow, competitors: number[], call: Call) {
  if (manages(league, call)) return true
  // In a running elo league, membership of the club is enough, and the competitors needn't be the
  // caller's own.
  if (league.status === '4' && isElo(league)) return call.isMember(league.club_id)
  return ['3', '4'].includes(league.status) && competitors.every(id => isOwn(id, call))
}

/** Whether the caller may remove a competitor. In a running league, only managers can remove those who are in a group. */
function mayLeave(league: LeagueRow, competitor: number, call: Call) {
  // Being in a group matters because a competitor there takes part in the running matches; those
  // still waiting for a place can withdraw.
  const isPlaced = groupsOf(league).some(group => group.competitors.includes(competitor))
  return manages(league, call) || (isOwn(competitor, call) && (league.status === '3' || (league.status === '4' && !isPlaced)))
}

function checkTeamSize(league: LeagueRow, competitors: number[]) {
  const size = league.is_doubles ? 2 : 1
  // In singles a competitor is a team of one player. An unknown team fits neither size and is
  // refused as well.
  const fits = competitors.every(id => teams.get(id)?.players.length === size)
  const message = league.is_doubles ? { hr: 'Ovu ligu igraju parovi.', en: 'This league is played in pairs.' } : { hr: 'Ovu ligu igraju pojedinci.', en: 'This league is played in singles.' }
  failOnErrors(fits ? {} : { players: [message] })
}

const isInOtherGroup = (group: LeagueGroupRow, competitor: number) =>
  groupsOf(leagueOf(group)).some(other => other.id !== group.id && other.competitors.includes(competitor))

routes({
  'POST v2/league/:league_id/user': call => {
    const league = leagues.need(call.id('league_id'))
    // One request can name both admins and players. The admins come first, so a caller who can't
    // manage the league fails before any player is added.
    if (call.body.admins) {
      if (!manages(league, call)) fail(403, 'nematePravoNaOvuRadnju')
      // The set keeps somebody who is already an admin from being listed twice.
      league.admins = [...new Set([...league.admins, ...idsOf(call.body.admins)])]
      updateThreads(league)
    }
    const competitors = idsOf(call.body.players)
    if (competitors.length) {
      if (!mayEnter(league, competitors, call)) fail(403, 'nematePravoNaOvuRadnju')
      checkTeamSize(league, competitors)
      addCompetitors(league, competitors)
      // The admins are told about players who enter by themselves, not about those whom a manager
      // adds.
      if (!manages(league, call)) notifyPlayers('NewPlayerInLeague', league, league.admins, call)
    }
    return show(leagueResource, league, call.withIncludes('players', 'admins'))
  },
  'DELETE v2/league/:league_id/user/:id': call => {
    const league = leagues.need(call.id('league_id'))
    // With this flag, the id is a user who loses the role of admin but may go on playing. Without
    // it, the id is a competitor who leaves the league.
    if (call.body.admin) {
      if (!manages(league, call)) fail(403, 'nematePravoNaOvuRadnju')
      league.admins = league.admins.filter(id => id !== call.id())
      return updateThreads(league)
    }
    if (!mayLeave(league, call.id(), call)) fail(403, 'nematePravoNaOvuRadnju')
    removeCompetitor(league, call.id())
  },
  'POST v2/league/:league_id/order': call => {
    const league = leagues.need(call.id('league_id'))
    if (!manages(league, call)) fail(403, 'nematePravoNaOvuRadnju')
    const order = idsOf(call.body.order)
    const groups = groupsOf(league)
    // Equal length plus the presence of each group rules out missing, foreign and repeated ids. A
    // list from an outdated page is thus refused, and no group ends up with position 0.
    if (order.length !== groups.length || !groups.every(({ id }) => order.includes(id))) fail(422, { hr: 'Grupe su se u međuvremenu promijenile.', en: 'The groups have changed meanwhile.' })
    for (const group of groups) group.order = order.indexOf(group.id) + 1
  },
  'POST v2/league_group/:group_id/user': call => {
    const group = leagueGroups.need(call.id('group_id'))
    const league = leagueOf(group)
    if (call.body.freeze) {
      // Ids that aren't in this group or aren't the caller's own are dropped. The request fails
      // only if none is left.
      const own = idsOf(call.body.freeze).filter(id => group.competitors.includes(id) && isOwn(id, call))
      if (!own.length || !league.freeze) fail(403, 'nematePravoNaOvuRadnju')
      const standings = standingsOf(group).map(({ competitor }) => competitor)
      // Records the time and the place in the standings at the moment of freezing. A second
      // request keeps the first record, because ??= writes only where there is none.
      for (const id of own) group.frozen[id] ??= { since: moment(), index: standings.indexOf(id) }
    } else {
      if (!manages(league, call)) fail(403, 'nematePravoNaOvuRadnju')
      // Those already in the group are skipped, so repeating a request doesn't add them twice.
      const newcomers = idsOf(call.body.players).filter(id => !group.competitors.includes(id))
      const message = { hr: 'Natjecatelj više nije u ligi ili već ima mjesto u drugoj grupi.', en: 'This competitor has left the league or has a place in another group.' }
      // A competitor has to belong to the league and may have a place in one group at a time. One
      // failing newcomer stops them all.
      failOnErrors(newcomers.some(id => !league.competitors.includes(id) || isInOtherGroup(group, id)) ? { players: [message] } : {})
      addToGroup(group, newcomers)
    }
    return show(groupResource, group, call)
  },
  'DELETE v2/league_group/:group_id/user/:id': call => {
    const group = leagueGroups.need(call.id('group_id'))
    const isManager = managesGroup(group, call)
    // Players may end the freeze of their own team, but taking somebody out of a group is left to
    // managers.
    if (!isManager && !(call.body.freeze && isOwn(call.id(), call))) fail(403, 'nematePravoNaOvuRadnju')
    // With the flag, only the freeze ends and the competitor stays in the group.
    if (call.body.freeze) delete group.frozen[call.id()]
    else removeFromGroup(group, call.id())
  },
})
