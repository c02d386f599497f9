/*
 * Defines the team resource, which serves single players and pairs alike. A singles team has the
 * same id as its player, so a user id also finds that player's team, and `show` takes name,
 * picture and link from the player in that case. `check` guards this shape and keeps pairs unique,
 * while `delete` only marks a pair as deleted. Other resources show their teams through
 * `teamResource` too, so a change to its output reaches them as well.
 */
import {
  anyOf, containsName, fail, idOf, idsOf, onlyIf, picture, resource, text, type Call, type FieldErrors,
} from '../engine'
import { ageOf, ageRangeOf, membershipOf, phoneFor, playersOf, rankOf, teamName } from '../people'
import { displayName, teams, type TeamRow, type UserRow } from '../tables/accounts'
import { clubs } from '../tables/clubs'
import { leagues } from '../tables/leagues'
import { tournaments } from '../tables/tournaments'
import { moment } from '../clock'

export const defaultPicture = '/images/user.svg'

/**
 * The club rating is read from `teams` by the user's id, which works because a singles team shares
 * it. A player without a rating in the club of the call gets null.
 */
const player = (user: UserRow, call: Call) => ({
  id: user.id,
  display_name: displayName(user),
  first_name: user.first_name,
  last_name: user.last_name,
  image: user.image ?? defaultPicture,
  range: ageRangeOf(user),
  link: `/player/${user.id}`,
  rating_club: teams.get(user.id)?.club_ratings[call.clubId] ?? null,
  phone: phoneFor(call, user),
  hidden_fields: user.hidden_fields,
})

const isPair = (team: TeamRow) => team.players.length === 2
/**
 * Order doesn't matter: 3 and 8 are the same pair as 8 and 3.
 */
const samePlayers = (a: number[], b: number[]) => a.length === b.length && a.every(id => b.includes(id))
/**
 * Keeps the clubs that occur in the `club_status` of all players. If one has clubs 1 and 4 and the
 * other 4 and 9, only 4 is left. Object keys are strings, hence the conversion to numbers.
 */
const commonClubs = (team: TeamRow) => {
  const [first, ...others] = playersOf(team)
  return Object.keys(first?.club_status ?? {}).map(Number).filter(id => others.every(other => id in other.club_status))
}

function check(team: TeamRow): FieldErrors {
  // A team that isn't a pair passes only as the singles team of its first player, recognised by
  // the equal id.
  if (!isPair(team) && team.id !== team.players[0]) return { players: [{ hr: 'Par čine dva igrača.', en: 'A pair has two players.' }] }
  // Leaves out the team itself, so that saving an existing pair doesn't clash with its own row. A
  // deleted pair doesn't block a new one with the same players.
  const existing = teams.first(other => other.id !== team.id && !other.deleted_at && samePlayers(other.players, team.players))
  return existing ? { players: [{ hr: 'Ovaj par već postoji.', en: 'This pair exists already.' }] } : {}
}

/**
 * Status `5` is a finished competition. Any other status counts, even if play hasn't begun.
 */
const isCompeting = ({ id }: TeamRow) =>
  [...leagues.rows, ...tournaments.rows].some(({ status, competitors }) => status !== '5' && competitors.includes(id))

/**
 * Ranks within the club if the filter holds a single number. A missing filter or a list such as
 * `4,9` doesn't convert to a number, and the rank is then the global one.
 */
const rankIn = (team: TeamRow, call: Call) => rankOf(call, team, Number(call.filters.club) || undefined)

export const teamResource = resource<TeamRow>({
  paths: ['team'],
  table: teams,
  show(team, call) {
    const players = playersOf(team)
    const [captain] = players
    // Falls back to the first player if the stored contact isn't in the team.
    const contact = players.find(user => user.id === team.primary_contact_id) ?? captain
    // Set for a singles team only. It decides below whether names, picture, link and membership
    // come from the player or from the pair.
    const own = isPair(team) ? undefined : captain
    // Null is passed on in `rating_club`, but `score_club` then uses the global rating: 1512.6
    // without a club rating gives 1513.
    const clubRating = team.club_ratings[call.clubId] ?? null
    return {
      id: team.id,
      type: isPair(team) ? 'team' : 'player',
      number_of_players: team.players.length,
      is_doubles: isPair(team),
      display_name: teamName(team),
      first_name: own?.first_name ?? '',
      last_name: own?.last_name ?? '',
      image: (own ? own.image : team.image) ?? defaultPicture,
      link: own ? `/player/${own.id}` : `/doubles/${team.id}`,
      range: captain ? ageRangeOf(captain) : '',
      phone: contact ? phoneFor(call, contact) : null,
      players: players.map(user => player(user, call)),
      primary_contact_id: contact?.id ?? null,
      primary_contact: contact ? player(contact, call) : null,
      rating: team.rating,
      rating_global: team.rating,
      rating_club: clubRating,
      score: Math.round(team.rating),
      score_club: Math.round(clubRating ?? team.rating),
      rank_club: rankOf(call, team, call.clubId),
      rank_global: rankOf(call, team),
      membership: (own && membershipOf(own, call.clubId)) ?? {},
      club_member: Object.fromEntries(commonClubs(team).flatMap(id => {
        const club = clubs.get(id)
        // The empty list makes `flatMap` skip a club that has no row.
        return club ? [[id, { id, name: club.name, logo: club.logo }]] : []
      })),
    }
  },
  everyClub: true,
  // A list sorted by rank leaves out teams without a rank, such as applicants.
  rows: call => teams.where(team => !team.deleted_at && playersOf(team).every(user => !user.deleted_at) && (!call.sort.includes('rank') || rankIn(team, call) > 0)),
  filter: {
    club: anyOf(commonClubs),
    number_of_players: anyOf(team => team.players.length),
    display_name: containsName(teamName),
    players: anyOf(team => team.players),
    // Takes `18,30` as both bounds, inclusive, and `18` as a lower bound alone. Each player of a
    // pair has to fit.
    age: value => {
      const [low = 0, high = Infinity] = value.split(',').map(Number)
      return team => playersOf(team).every(user => ageOf(user) >= low && ageOf(user) <= high)
    },
    multiple_clubs: onlyIf(team => playersOf(team).some(user => Object.keys(user.club_status).length > 1)),
  },
  sort: {
    display_name: teamName,
    rank: rankIn,
  },
  order: 'display_name',
  // A deleted team still has its row, so reading it must fail here explicitly.
  readers: team => (team.deleted_at ? fail(404, 'nemaPodataka') : true),

  may: {
    // One of the two players is enough to enter a pair. The partner's consent isn't asked for.
    create: (team, call) => team.players.some(id => call.isMe(id)) || call.isAdministrator(),
    update: (team, call) => team.players.some(id => call.isMe(id)) || call.isAdministrator(),
    delete: (team, call) => team.players.some(id => call.isMe(id)) || call.isAdministrator(),
  },
  fields: { image: picture() },
  // The players are taken from the request only here. `fields` offers just the picture, so a
  // different partner means a new pair. Without a valid contact the first player becomes the
  // contact.
  defaults: call => {
    const players = idsOf(call.body.players)
    return {
      players,
      display_name: text(call.body, 'display_name', undefined) ?? '',
      image: null,
      primary_contact_id: idOf(call.body.primary_contact_id) ?? players[0] ?? 0,
      rating: 1500,
      club_ratings: { [call.clubId]: 1500 },
      created_at: moment(),
      deleted_at: null,
    }
  },
  check,
  // Keeps the row, because finished competitions and old results still refer to the team by id.
  // `rows` hides it from then on.
  delete(team) {
    if (!isPair(team)) fail(409, 'A player has a singles team as long as the account exists')
    // Must come before the mark is set, or a running competition would list a deleted pair.
    if (isCompeting(team)) fail(409, { hr: 'Par je prijavljen u natjecanje koje još traje.', en: 'The pair is entered in an unfinished competition.' })
    team.deleted_at = moment()
  },
})

